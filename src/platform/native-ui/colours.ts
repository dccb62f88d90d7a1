type Channels = { red: string; green: string; blue: string; alpha: string };

const clamp = (value: number, most: number) => Math.min(Math.max(value, 0), most);
const hex = (value: number) => Math.round(value).toString(16).toUpperCase().padStart(2, "0");

function channelsOf(colour: string): Channels | undefined {
  if (colour.startsWith("#")) return undefined;
  const values = /rgba?\(([^)]*)\)/.exec(colour)?.[1]?.split(",").map(Number);
  if (!values) return undefined;
  const [red = 0, green = 0, blue = 0, alpha = 1] = values;
  return {
    red: hex(clamp(red, 255)),
    green: hex(clamp(green, 255)),
    blue: hex(clamp(blue, 255)),
    alpha: hex(clamp(alpha, 1) * 255),
  };
}

/** "#AARRGGBB", for colour props of native components; other notations pass unchanged. */
export function rgbaToAndroidHex(colour: string): string {
  const channels = channelsOf(colour);
  return channels ? `#${channels.alpha}${channels.red}${channels.green}${channels.blue}` : colour;
}

/** "#RRGGBBAA", for colours of native layout modifiers; other notations pass unchanged. */
export function rgbaToComposeModifierHex(colour: string): string {
  const channels = channelsOf(colour);
  return channels ? `#${channels.red}${channels.green}${channels.blue}${channels.alpha}` : colour;
}
