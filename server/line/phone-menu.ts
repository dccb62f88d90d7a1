import type { Partner } from "./partners";

interface MenuAnswer {
  sentences: string[];
  /** Whether a person answers after these sentences. */
  connects?: boolean;
}

/** The recorded voice that answers a company's number. */
export class PhoneMenu {
  constructor(private readonly partner: Partner) {}

  prompt(): string[] {
    return [
      `Thank you for calling ${this.partner.name}.`,
      "For appointments and orders, press 1.",
      "For today's opening hours, press 2.",
      "For our address, press 3.",
      "To speak to a person, press 0.",
    ];
  }

  press(digit: string): MenuAnswer {
    switch (digit) {
      case "0":
      case "1":
        return { sentences: ["One moment, please. I'm connecting you."], connects: true };
      case "2":
        return { sentences: [this.partner.hours, "To hear the menu again, press star."] };
      case "3":
        return {
          sentences: [
            `You'll find our address at ${this.partner.website}.`,
            "To hear the menu again, press star.",
          ],
        };
      case "*":
      case "#":
        return { sentences: this.prompt() };
      default:
        return { sentences: [`Sorry, ${digit} is not an option.`, ...this.prompt().slice(1)] };
    }
  }
}
