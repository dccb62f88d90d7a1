type Dial = (code: string) => Promise<string>;

let dial: Dial | undefined;

export function setCarrierCodeDialer(next: Dial): void {
  dial = next;
}

/** The line plays the mobile network as well: it answers a code in words, or refuses it. */
export async function dialCarrierCode(code: string): Promise<string> {
  if (!dial) throw new Error("No mobile network");
  return dial(code);
}
