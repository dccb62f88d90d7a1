/** "#1F5CFF" to "31, 92, 255", for translucent colours; "#RGB" works too, and an alpha pair is left out. */
export function hexToRgbTriplet(colour: string): string {
  const digits = colour.replace("#", "");
  const full = digits.length === 3 ? digits.replace(/./g, "$&$&") : digits;
  return [0, 2, 4].map((start) => Number.parseInt(full.slice(start, start + 2), 16)).join(", ");
}
