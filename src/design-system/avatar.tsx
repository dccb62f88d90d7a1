import { Image } from "expo-image";
import { useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { cn } from "./cn";
import { MavuIcon } from "./icon";
import { Text, type TypographyVariant } from "./text";

export type AvatarSize = "sm" | "md" | "lg";

interface Look {
  diameter: number;
  initials: TypographyVariant;
  lineHeight: number;
  glyph: number;
}

const LOOKS: Record<AvatarSize, Look> = {
  sm: { diameter: 40, initials: "ppmoriBody2High", lineHeight: 16, glyph: 28 },
  md: { diameter: 70, initials: "ppmoriTitleHigh", lineHeight: 28, glyph: 52 },
  lg: { diameter: 170, initials: "ppmoriAvatarInitials", lineHeight: 72, glyph: 126 },
};

/** The first letters of the first and the last word; nothing for a phone number. */
export function getInitials(name = ""): string {
  const words = name
    .trim()
    .split(/\s+/)
    .map((word) => word.match(/\p{L}/u)?.[0])
    .filter((letter) => letter !== undefined);
  const [first = ""] = words;
  const last = words.length > 1 ? (words.at(-1) ?? "") : "";
  return (first + last).toUpperCase();
}

function Fallback({ name, look }: { name?: string; look: Look }) {
  const initials = getInitials(name);
  return (
    // Has a background of its own: the caller's is meant for the picture and may be as dark as the letters.
    <View style={StyleSheet.absoluteFill} className="items-center justify-center bg-beige-strongest">
      {initials ? (
        <Text
          variant={look.initials}
          allowFontScaling={false}
          className="text-neutral-strong"
          style={{ includeFontPadding: false, lineHeight: look.lineHeight }}
        >
          {initials}
        </Text>
      ) : (
        <MavuIcon name="user" size={look.glyph} allowFontScaling={false} className="text-neutral-strong" />
      )}
    </View>
  );
}

function Face({ src, name, look }: { src?: string; name?: string; look: Look }) {
  const [loading, setLoading] = useState<"loading" | "loaded" | "error">("loading");
  const hasPicture = Boolean(src) && loading !== "error";
  return (
    <>
      {hasPicture && loading === "loaded" ? null : <Fallback name={name} look={look} />}
      {hasPicture ? (
        <Image
          source={{ uri: src }}
          contentFit="cover"
          style={StyleSheet.absoluteFill}
          onLoad={() => setLoading("loaded")}
          onError={() => setLoading("error")}
        />
      ) : null}
    </>
  );
}

export interface AvatarProps {
  size?: AvatarSize;
  /** The picture's address. */
  src?: string;
  name?: string;
  className?: string;
  style?: StyleProp<ViewStyle>;
  /** Without it the avatar is decoration. */
  accessibilityLabel?: string;
}

/** A round picture; the initials of the name, or a person, stand in for it. */
export function Avatar({ size = "sm", src, name, className, style, accessibilityLabel }: AvatarProps) {
  const look = LOOKS[size];
  const accessibility = accessibilityLabel
    ? ({ accessible: true, accessibilityRole: "image", accessibilityLabel } as const)
    : ({ "aria-hidden": true, importantForAccessibility: "no-hide-descendants" } as const);
  return (
    <View
      {...accessibility}
      className={cn("overflow-hidden rounded-full bg-beige-strongest", className)}
      style={[{ width: look.diameter, height: look.diameter }, style]}
    >
      <Face key={src} src={src} name={name} look={look} />
    </View>
  );
}
