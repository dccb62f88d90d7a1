import type { ComponentType, ReactNode } from "react";
import { createSnapshotStore } from "./snapshot-store";
import type { CtaLabelRole } from "./typography";

export interface CtaSecondaryProps {
  onPress?: () => void;
  disabled?: boolean;
  accessibilityHint?: string;
  testID?: string;
  /** The label. */
  children?: ReactNode;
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
  enterDelayMs?: number;
}

export interface CtaRegistration<Props> {
  id: string;
  props: Props;
}

export interface CtaPortalSnapshot {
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

const EMPTY: CtaPortalSnapshot = { version: 0, primary: null, secondary: null };

function isSame<Props extends object>(before: Props, after: Props): boolean {
  const fields = new Set([...Object.keys(before), ...Object.keys(after)]) as Set<keyof Props>;
  return [...fields].every((field) => Object.is(before[field], after[field]));
}

export function createCtaPortalStore(): CtaPortalStore {
  const { getSnapshot, subscribe, set } = createSnapshotStore(EMPTY);
  const change = (part: Partial<CtaPortalSnapshot>) =>
    set({ ...getSnapshot(), ...part, version: getSnapshot().version + 1 });
  const isRegistered = <Props extends object>(
    current: CtaRegistration<Props> | null,
    id: string,
    props: Props,
  ) => current?.id === id && isSame(current.props, props);
  return {
    getSnapshot,
    subscribe,
    registerPrimary(id, props) {
      if (!isRegistered(getSnapshot().primary, id, props)) change({ primary: { id, props } });
    },
    unregisterPrimary(id) {
      if (getSnapshot().primary?.id === id) change({ primary: null });
    },
    registerSecondary(id, props) {
      if (!isRegistered(getSnapshot().secondary, id, props)) change({ secondary: { id, props } });
    },
    unregisterSecondary(id) {
      if (getSnapshot().secondary?.id === id) change({ secondary: null });
    },
  };
}

export const INERT_CTA_PORTAL_STORE: CtaPortalStore = {
  getSnapshot: () => EMPTY,
  subscribe: () => () => {},
  registerPrimary: () => {},
  unregisterPrimary: () => {},
  registerSecondary: () => {},
  unregisterSecondary: () => {},
};
