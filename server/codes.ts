import { randomInt } from "node:crypto";
import { APIError } from "better-auth/api";
import { keep, Tries } from "./tries";

const MINUTE_MS = 60_000;
const USUAL = { length: 4, lifeMs: 5 * MINUTE_MS };
/** Too long to be guessed. Lives longer than it takes until the next message may be sent. */
const LONG = { length: 12, lifeMs: 24 * 60 * MINUTE_MS };

const refusal = (code: string, message: string) => new APIError("BAD_REQUEST", { code, message });

/**
 * The codes by which users prove their phone number. Four digits can be found by guessing often enough. So after many
 * wrong guesses, codes get longer: this stops strangers, but doesn't lock out the number's owner.
 */
export class Codes {
  private readonly codes = new Map<string, { digits: string; isLong: boolean; until: number }>();
  private readonly messages = new Tries(20);
  /** Counted over 90 days, since ten guesses on every day would find a code within a few years. */
  private readonly guessesAtNumber = new Tries(10, 90);
  private readonly guessesOfNetwork = new Tries(30);

  constructor(private readonly usual?: string) {}

  /**
   * The code to send, or nothing if there were too many messages and the last one is still right. While a code is
   * valid, it stays the same: otherwise, a stranger could replace it by asking for another while the owner is typing.
   */
  ask(number: string, network: string): string | undefined {
    const isLong = this.isGuessed(number, network) || this.messages.areSpent(number);
    const known = this.codes.get(number);
    const isKnown = known !== undefined && known.until > Date.now() && (known.isLong || !isLong);
    const code = isKnown ? known : { digits: this.draw(isLong), isLong };
    const { lifeMs } = code.isLong ? LONG : USUAL;
    keep(this.codes, number, { ...code, until: Date.now() + lifeMs });

    if (isKnown && this.messages.areSpent(number)) return;
    this.messages.count(number);
    return code.digits;
  }

  /** Throws unless the code is right; it works once. */
  check(number: string, network: string, given: string): void {
    const code = this.codes.get(number);
    if (!code) throw refusal("OTP_NOT_FOUND", "OTP not found");
    if (code.until < Date.now() || (!code.isLong && this.isGuessed(number, network)))
      throw refusal("OTP_EXPIRED", "OTP expired");
    if (code.isLong && given.length < LONG.length)
      throw refusal("LONG_OTP_INCOMPLETE", "The code has more digits");
    if (given !== code.digits) {
      this.guessesAtNumber.count(number);
      this.guessesOfNetwork.count(network);
      throw refusal(code.isLong ? "LONG_OTP_INVALID" : "INVALID_OTP", "Invalid OTP");
    }
    this.codes.delete(number);
    this.guessesAtNumber.clear(number);
  }

  private isGuessed(number: string, network: string): boolean {
    return this.guessesAtNumber.areSpent(number) || this.guessesOfNetwork.areSpent(network);
  }

  private draw(isLong: boolean): string {
    if (!isLong && this.usual) return this.usual;
    const { length } = isLong ? LONG : USUAL;
    return String(randomInt(10 ** length)).padStart(length, "0");
  }
}
