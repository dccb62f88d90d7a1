/*
 * Holds which primary and which secondary button the footer shows, at most one of each. A slot
 * registers under its own id, and the latest registration replaces the one before; only the owner
 * of the current one can remove it. Each real change produces a new snapshot, which wakes the
 * subscribed host, while registering equal props again changes nothing.
 */
import type { ComponentType, ReactNode } from "react";
import { createStore } from "zustand";
import { shallow } from "zustand/shallow";
import type { CtaLabelRole } from "./typography";

export interface CtaSecondaryProps {
  onPress?: () => void;
  disabled?: boolean;
  accessibilityHint?: string;
  testID?: string;
  /** The label. */
  children?: ReactNode;
  /**
   * The host compares this with "welcome" to choose the look of the primary button.
   */
  ownerKey?: string;
}

export interface CtaPrimaryProps extends CtaSecondaryProps {
  loading?: boolean;
  /** Forbids going back while the step is shown. */
  backDisabled?: boolean;
  accessibilityLabel?: string;
  labelRole?: CtaLabelRole;
  /** Drawn above the button. */
  beforePrimary?: ComponentType;
  /** Drawn below all buttons. */
  accessory?: ReactNode;
  /**
   * Milliseconds before the buttons start to fade in. Until they are fully there, presses are
   * ignored.
   */
  enterDelayMs?: number;
  /** Set if a press signs a statement. The button then ignores repeated tapping, until the user has paused. */
  signs?: boolean;
}

interface CtaRegistration<Props> {
  id: string;
  props: Props;
}

export interface CtaPortalSnapshot {
  /**
   * Rises by one with each change of a slot.
   */
  version: number;
  primary: CtaRegistration<CtaPrimaryProps> | null;
  secondary: CtaRegistration<CtaSecondaryProps> | null;
}

export interface CtaPortalStore {
  getSnapshot(): CtaPortalSnapshot;
  subscribe(listener: () => void): () => void;
  registerPrimary(id: string, props: CtaPrimaryProps): void;
  unregisterPrimary(id: string): void;
  registerSecondary(id: string, props: CtaSecondaryProps): void;
  unregisterSecondary(id: string): void;
}

type CtaSlots = Pick<CtaPortalSnapshot, "primary" | "secondary">;

export function createCtaPortalStore(): CtaPortalStore {
  const {
    getState: getSnapshot,
    setState,
    subscribe,
  } = createStore<CtaPortalSnapshot>(() => ({ version: 0, primary: null, secondary: null }));
  // Merges only the slot it is given, so the other button keeps its registration and its object
  // identity.
  const change = (slots: Partial<CtaSlots>) =>
    setState(({ version }) => ({ ...slots, version: version + 1 }));
  const register =
    <Slot extends keyof CtaSlots>(slot: Slot) =>
    (id: string, props: NonNullable<CtaSlots[Slot]>["props"]) => {
      const current = getSnapshot()[slot];
      // Slots register after each render, and this check keeps most of the footer out of that.
      // Props are compared one by one by identity, so a new inline `onPress` does count as a
      // change.
      if (current?.id !== id || !shallow(current.props, props)) change({ [slot]: { id, props } });
    };
  const unregister = (slot: keyof CtaSlots) => (id: string) => {
    // Protects the successor. If step A registers, then step B, and A unmounts last, the slot
    // holds B's id and A's call does nothing.
    if (getSnapshot()[slot]?.id === id) change({ [slot]: null });
  };
  return {
    getSnapshot,
    subscribe,
    registerPrimary: register("primary"),
    unregisterPrimary: unregister("primary"),
    registerSecondary: register("secondary"),
    unregisterSecondary: unregister("secondary"),
  };
}

/** For components outside a provider: registering buttons has no effect. */
export const INERT_CTA_PORTAL_STORE: CtaPortalStore = {
  ...createCtaPortalStore(),
  // Only registering is replaced. The unregister functions of the real store can stay, because its
  // slots remain null and no id ever matches.
  registerPrimary: () => {},
  registerSecondary: () => {},
};
