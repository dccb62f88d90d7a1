import { t } from "@lingui/core/macro";
import { useQueryClient } from "@tanstack/react-query";
import { createContext, type ReactNode, use, useState } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { wait } from "#/packages/core/wait";
import { useGetUser } from "#/src/api/queries/user";
import { hasUnsentChanges } from "#/src/api/unsent-changes";
import { Alert } from "#/src/design-system/alert";
import { debugActions, useDebugStore } from "#/src/foundation/debug";
import { GET_APP_WEB_URL, PLAY_STORE_LINK } from "#/src/foundation/sharing";
import { useSignOut } from "#/src/foundation/sign-out";
import { getAppVersion, getBuildNumber, getVersionBranch } from "#/src/platform/device-info/facts";
import { linking } from "#/src/platform/linking";
import { shareSheet } from "#/src/platform/share-sheet";
import { updates } from "#/src/platform/updates";
import { authRoutingActions } from "#/src/services/auth/routing";
import { readAuthCookie } from "#/src/services/auth/storage";
import { useReachablePhoneNumbers } from "../reachable-phone-numbers";
import { getUpdateInfo } from "./update-info";

/** The longest that the user waits for a sign-out; it then goes on behind the first screen. */
const SIGN_OUT_TIMEOUT_MS = 10_000;

interface Person {
  displayName: string;
  phoneNumber: string;
}

interface SettingsContextValue extends Person {
  appVersion: string;
  buildNumber: string;
  updateInfo?: string;
  signingOut: boolean;
  isDebugBubbleHidden: boolean;
  handleSignOut(): void;
  handleTellAFriend(): void;
  handleRateApp(): void;
  handleShowDebugBubble(): void;
}

const SettingsContext = createContext<SettingsContextValue | null>(null);

/** What the settings' first screen shows and does beyond leading to others. */
export function useSettings(): SettingsContextValue {
  const value = use(SettingsContext);
  if (!value) throw new ProviderMissingError("SettingsProvider");
  return value;
}

async function tellAFriend(): Promise<void> {
  const message = t`Check out Mavu. I'm using it to caption my phone calls. It's free. ${GET_APP_WEB_URL}`;
  await shareSheet.open({ message });
}

const ignore = () => {};

function useSigningOut(person: Person) {
  const signOut = useSignOut();
  // The sign-out empties the cache that the name comes from, before the screen goes.
  const [leaving, setLeaving] = useState<Person>();

  const performSignOut = async () => {
    setLeaving(person);
    try {
      await Promise.race([signOut({ preserveStatus: true }), wait(SIGN_OUT_TIMEOUT_MS)]);
    } catch {
      // A sign-out that failed late has ended the session all the same.
      if (readAuthCookie() === "authenticated") {
        Alert.alert(t`Error`, t`Failed to sign out. Please try again.`);
        setLeaving(undefined);
        return;
      }
    }
    authRoutingActions.markUnauthed();
  };

  return { leaving, performSignOut };
}

export function SettingsProvider({ children }: { children: ReactNode }) {
  const displayName = useGetUser((user) => user.name).data || t`Unknown`;
  const [{ formattedPhoneNumber: phoneNumber }] = useReachablePhoneNumbers();
  const queryClient = useQueryClient();
  const isDebugBubbleHidden = useDebugStore((state) => state.bubbleHidden);
  const { leaving, performSignOut } = useSigningOut({ displayName, phoneNumber });

  const value: SettingsContextValue = {
    displayName,
    phoneNumber,
    ...leaving,
    appVersion: [getAppVersion(), getVersionBranch()].filter(Boolean).join(" "),
    buildNumber: getBuildNumber(),
    updateInfo: getUpdateInfo(updates.isEnabled, updates.running),
    signingOut: leaving !== undefined,
    isDebugBubbleHidden,
    handleSignOut() {
      const question = [t`Are you sure you want to log out?`];
      if (hasUnsentChanges(queryClient))
        question.push(t`Changes you made without a connection haven't been sent yet. They will be lost.`);
      Alert.alert(t`Log Out`, question.join(" "), [
        { text: t`Cancel`, style: "cancel" },
        { text: t`Log Out`, style: "destructive", onPress: () => void performSignOut() },
      ]);
    },
    handleTellAFriend: () => void tellAFriend().catch(ignore),
    handleRateApp: () => void linking.openURL(PLAY_STORE_LINK).catch(ignore),
    handleShowDebugBubble: () => debugActions.setBubbleHidden(false),
  };
  return <SettingsContext value={value}>{children}</SettingsContext>;
}
