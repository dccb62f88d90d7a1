/*
 * Turns any mix of class inputs into one class string. `clsx` flattens them, then a
 * `tailwind-merge` that has been taught this design system's token names drops the earlier of two
 * classes that conflict.
 */
import { type ClassValue, clsx } from "clsx";
import { extendTailwindMerge } from "tailwind-merge";
import { shared } from "./tokens/shared";
import { type TypographyVariant, typographyClass, typographyDefinitions } from "./tokens/typography";

/**
 * Cuts the two leading dashes, the word and the dash after it: for "radius" that is 6 + 3 = 9
 * characters, so `--radius-card` would become `card`.
 */
const namesOf = (word: string) =>
  Object.keys(shared)
    .filter((name) => name.startsWith(`--${word}-`))
    .map((name) => name.slice(word.length + 3));

/**
 * Typography classes form one group, so a later one replaces an earlier one.
 */
const merge = extendTailwindMerge<"ds-typography">({
  extend: {
    theme: { radius: namesOf("radius"), shadow: namesOf("shadow"), spacing: ["touch-target"] },
    classGroups: {
      "ds-typography": (Object.keys(typographyDefinitions) as TypographyVariant[]).map(typographyClass),
      z: [{ z: namesOf("z") }],
    },
  },
});

/** Joins classes; of two that set the same property the later one stays. */
export const cn = (...classes: ClassValue[]): string => merge(clsx(classes));
