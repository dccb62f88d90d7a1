import { z } from "zod";

/** What becomes of the next requests to a path: slower, refused, or both. */
export const ruleSchema = z.object({
  /** The path's end, such as "/numbers/acquire". */
  path: z.string().min(1),
  method: z.string().optional(),
  /** Whose requests; without it, everybody's. */
  phoneNumber: z.string().optional(),
  /** How many requests it takes; without it, all until the next reset. */
  times: z.number().int().positive().optional(),
  delayMs: z.number().nonnegative().optional(),
  /** Without a status the request goes through. */
  status: z.number().int().min(400).max(599).optional(),
  code: z.string().default("steered_error"),
  reason: z.string().default(""),
  /** The seconds after which the app may try again, as a busy server tells them. */
  retryAfter: z.number().int().positive().optional(),
});
export type Rule = z.input<typeof ruleSchema>;

/** How checks of a user's forwarding go. */
export const forwardingSchema = z.object({
  /** Milliseconds until a requested check is done; null: never. */
  enabledAfterMs: z.number().nullable().default(1500),
  /** The check ends at once with a refusal. */
  refused: z.boolean().default(false),
});

export type ForwardingCheck = z.output<typeof forwardingSchema>;

export class Steering {
  private rules: z.output<typeof ruleSchema>[] = [];
  private readonly forwarding = new Map<string, ForwardingCheck>();

  private suggestedService: string | null = null;

  /** The service type that the backend suggests after the next call. */
  suggestService(type: string | null): void {
    this.suggestedService = type;
  }

  takeSuggestedService(): string | null {
    const type = this.suggestedService;
    this.suggestedService = null;
    return type;
  }

  setForwarding(phoneNumber: string, check: ForwardingCheck): void {
    this.forwarding.set(phoneNumber, check);
  }

  forwardingOf(phoneNumber: string): ForwardingCheck {
    return this.forwarding.get(phoneNumber) ?? forwardingSchema.parse({});
  }

  add(rule: z.output<typeof ruleSchema>): void {
    this.rules.push(rule);
  }

  reset(): void {
    this.rules = [];
    this.forwarding.clear();
    this.suggestedService = null;
  }

  /** `findCaller` answers with the phone number of who sent the request; it is asked only where a rule names somebody. */
  async take(
    method: string,
    path: string,
    findCaller: () => Promise<string | undefined>,
  ): Promise<z.output<typeof ruleSchema> | undefined> {
    const matches = () =>
      this.rules.filter((each) => path.endsWith(each.path) && (each.method ?? method) === method);
    const caller = matches().some((each) => each.phoneNumber) ? await findCaller() : undefined;
    const rule = matches().find(({ phoneNumber = caller }) => phoneNumber === caller);
    if (rule?.times !== undefined) {
      rule.times -= 1;
      if (rule.times === 0) this.rules = this.rules.filter((each) => each !== rule);
    }
    return rule;
  }
}
