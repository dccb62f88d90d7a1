import { afterCalls } from "#/src/foundation/on-call";
import { useAuthRoutingStore } from "./routing";
import { readSessionToken } from "./storage";

/** Reloads this tab after a sign-out in another one, so that it keeps nothing of the user in memory. */
export function followOtherTabs(): void {
  globalThis.window?.addEventListener("storage", () => {
    const isSignedOut = useAuthRoutingStore.getState().status === "authed" && !readSessionToken();
    if (isSignedOut) void afterCalls().then(() => location.reload());
  });
}
