/*
 * Connects the buttons that a step declares with the one footer that draws them. The provider
 * creates a store for its subtree, the slots write their props into it from layout effects, and
 * the host passes it to `CtaHost`, which subscribes. Slots render nothing themselves, so they can
 * stand anywhere under the provider. Outside of one, they write to an inert store and no button
 * appears.
 */
import { createContext, type ReactNode, use, useId, useLayoutEffect, useState } from "react";
import { useRegisterBackNavigationLock } from "./back-navigation";
import { CtaHost } from "./cta-host";
import {
  type CtaPortalStore,
  type CtaPrimaryProps,
  type CtaSecondaryProps,
  createCtaPortalStore,
  INERT_CTA_PORTAL_STORE,
} from "./cta-store";

const CtaPortalContext = createContext<CtaPortalStore>(INERT_CTA_PORTAL_STORE);

function Provider({ children }: { children?: ReactNode }) {
  // The state initializer creates the store once for each mounted provider, so the context value
  // never changes and doesn't rerender the slots.
  const [store] = useState(createCtaPortalStore);
  return <CtaPortalContext value={store}>{children}</CtaPortalContext>;
}

function PrimarySlot(props: CtaPrimaryProps) {
  const store = use(CtaPortalContext);
  const id = useId();
  // A busy step also forbids going back, for as long as the slot is mounted with either flag set.
  useRegisterBackNavigationLock(Boolean(props.loading || props.backDisabled));
  // Has no dependency list on purpose: each render hands over the newest props, such as a new
  // `onPress` closure. The store ignores props that are shallowly equal.
  useLayoutEffect(() => store.registerPrimary(id, props));
  // Kept apart from the effect above. As its cleanup, this would empty the slot before each
  // update, and the footer would lose its button in between.
  useLayoutEffect(() => () => store.unregisterPrimary(id), [store, id]);
  return null;
}

function SecondarySlot(props: CtaSecondaryProps) {
  const store = use(CtaPortalContext);
  const id = useId();
  useLayoutEffect(() => store.registerSecondary(id, props));
  useLayoutEffect(() => () => store.unregisterSecondary(id), [store, id]);
  return null;
}

interface FooterSlotProps extends Pick<CtaPrimaryProps, "beforePrimary" | "accessory" | "enterDelayMs"> {
  primary?: CtaPrimaryProps;
  secondary?: CtaSecondaryProps;
  ownerKey?: string;
  /** Shown below the buttons if there is no `accessory`. */
  children?: ReactNode;
}

/**
 * `beforePrimary`, the accessory and the delay travel with the primary button, so without
 * `primary` they are not shown.
 */
const FooterSlot = ({
  primary,
  secondary,
  beforePrimary,
  accessory,
  children,
  enterDelayMs,
  ownerKey,
}: FooterSlotProps) => (
  <>
    {primary ? (
      <PrimarySlot
        {...primary}
        beforePrimary={beforePrimary}
        accessory={accessory ?? children}
        enterDelayMs={enterDelayMs}
        ownerKey={ownerKey}
      />
    ) : null}
    {secondary ? <SecondarySlot {...secondary} ownerKey={ownerKey} /> : null}
  </>
);

/**
 * The owner key "welcome" makes the host draw the welcome variant of the primary button.
 */
const WelcomeFooterSlot = (
  props: Omit<FooterSlotProps, "ownerKey" | "secondary" | "primary"> & { primary: CtaPrimaryProps },
) => <FooterSlot {...props} ownerKey="welcome" />;

const Host = ({ testID }: { testID?: string }) => <CtaHost store={use(CtaPortalContext)} testID={testID} />;

/** Lets each step declare its buttons, and shows them in the one footer that all steps share. */
export const CtaPortal = { Provider, PrimarySlot, SecondarySlot, FooterSlot, WelcomeFooterSlot, Host };
