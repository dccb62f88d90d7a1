import type { colors } from "./colors";
import type { MotionTokens } from "./motion";
import type { shared } from "./shared";
import type { Typography } from "./typography";

/** CSS custom properties by name. */
export type Variables = Record<string, number | string>;

export interface ThemeDefinition {
  name: string;
  shared: Variables;
  light: Variables;
  dark: Variables;
  typography: Typography;
  motion?: MotionTokens;
}

export interface ShadowToken {
  boxShadow: string;
  style: {
    shadowColor: string;
    shadowOffset: { width: number; height: number };
    shadowOpacity: number;
    shadowRadius: number;
    elevation: number;
  };
  ios: { radius: number; x: number; y: number; color: string };
  android: { elevation: number; ambientShadowColor: string; spotShadowColor: string };
}

/** "background-beige-strong" is found at background → beige → strong. */
type Tree<Name extends string> = {
  [Word in Name extends `${infer First}-${string}` ? First : Name]: [Rest<Name, Word>] extends [never]
    ? string
    : Tree<Rest<Name, Word>>;
};
type Rest<Name extends string, Word extends string> = Name extends `${Word}-${infer Tail}` ? Tail : never;

type SharedNames<Word extends string> = keyof typeof shared extends infer Name
  ? Name extends `--${Word}-${infer Tail}`
    ? Tail
    : never
  : never;

export type ColorName = keyof typeof colors;

export interface ThemeTokens {
  colors: Tree<ColorName>;
  spacing: Record<SharedNames<"spacing">, number>;
  radius: Record<SharedNames<"radius">, number>;
  zIndex: Record<SharedNames<"z">, number>;
  fontFamily: Record<SharedNames<"font">, string>;
  ring: Record<SharedNames<"ring">, number>;
  shadows: Record<SharedNames<"shadow">, ShadowToken>;
  typography: Typography;
  motion: MotionTokens;
}
