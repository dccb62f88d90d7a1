/*
 * Shows a picture and a name for anything that has either. `EntityAvatar` puts the entity and a
 * size into a context, and the parts attached to it, `EntityAvatar.Image` and `EntityAvatar.Name`,
 * read them from there, so callers can arrange or omit the parts without passing the entity again.
 * Both parts choose the name in the same way, through `getName`. A part used outside of
 * `EntityAvatar` throws.
 */
import { type ComponentProps, createContext, type ReactNode, use } from "react";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { Avatar, type AvatarProps, type AvatarSize } from "./avatar";
import { cn } from "./cn";
import { Text, type TypographyVariant } from "./text";

/** A contact, an entry of the service directory, or whatever else has a name or a picture. */
export interface AvatarEntity {
  imageUri?: string;
  thumbnailUri?: string;
  logo?: { url?: string };
  displayName?: string;
  name?: string;
}

interface AvatarContextValue {
  entity: AvatarEntity;
  size: AvatarSize;
}

type ContainerStyle = ComponentProps<typeof Animated.View>["style"];

/**
 * Text style of the name for each avatar size, used where the caller names no `variant`.
 */
const NAME_VARIANTS: Record<AvatarSize, TypographyVariant> = {
  sm: "ppmoriBody2High",
  md: "title1High",
  lg: "ppmoriTitle2Normal",
};

/**
 * The null default is what lets `useAvatar` notice a part that stands outside its provider.
 */
const AvatarContext = createContext<AvatarContextValue | null>(null);

function useAvatar(): AvatarContextValue {
  const avatar = use(AvatarContext);
  if (!avatar) throw new ProviderMissingError("EntityAvatar");
  return avatar;
}

/**
 * Takes the first address that is not empty. With `||` an empty `imageUri` is passed over as well:
 * an empty `imageUri` and "small.png" as the thumbnail give "small.png".
 */
const getPicture = ({ imageUri, thumbnailUri, logo }: AvatarEntity): string | undefined =>
  imageUri || thumbnailUri || logo?.url || undefined;

/**
 * Goes on to `name` only where `displayName` is null or undefined.
 */
const getName = ({ displayName, name }: AvatarEntity): string | undefined => displayName ?? name;

function EntityImage({
  size,
  avatarStyle,
  className,
  containerStyle,
}: {
  size?: AvatarSize;
  avatarStyle?: AvatarProps["style"];
  className?: string;
  containerStyle?: ContainerStyle;
}) {
  // A `size` given here changes the picture alone; the name keeps following the size in the
  // context.
  const avatar = useAvatar();
  return (
    <Animated.View style={containerStyle}>
      <Avatar
        size={size ?? avatar.size}
        src={getPicture(avatar.entity)}
        name={getName(avatar.entity)}
        className={className}
        style={avatarStyle}
      />
    </Animated.View>
  );
}

function EntityName({
  variant,
  className,
  maxFontSize,
  fallback,
  containerStyle,
}: {
  variant?: TypographyVariant;
  className?: string;
  maxFontSize?: number;
  fallback?: string;
  containerStyle?: ContainerStyle;
}) {
  const { entity, size } = useAvatar();
  // `fallback` also stands in for an empty name. With neither there is no element at all, so the
  // parent's gap leaves no empty space for it.
  const name = getName(entity) || fallback;
  if (!name) return null;
  return (
    <Animated.View className="max-w-57" style={containerStyle}>
      <Text
        variant={variant ?? NAME_VARIANTS[size]}
        maxFontSize={maxFontSize}
        numberOfLines={2}
        adjustsFontSizeToFit
        minimumFontScale={0.6}
        className={cn("text-center text-neutral-stronger", className)}
      >
        {name}
      </Text>
    </Animated.View>
  );
}

/** Shows who somebody is; its parts are placed by the caller. */
export function EntityAvatar({
  entity,
  size = "lg",
  className,
  children,
}: {
  entity: AvatarEntity;
  size?: AvatarSize;
  className?: string;
  children?: ReactNode;
}) {
  return (
    <AvatarContext value={{ entity, size }}>
      <View className={cn("items-center gap-3", className)}>{children}</View>
    </AvatarContext>
  );
}

// Attached as properties so that one import of `EntityAvatar` brings its parts along.
EntityAvatar.Image = EntityImage;
EntityAvatar.Name = EntityName;
