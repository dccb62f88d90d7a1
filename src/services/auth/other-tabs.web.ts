import { afterCalls } from "#/src/foundation/on-call";
import { useAuthRoutingStore } from "./routing";
import { readSessionToken } from "./storage";

/** A sign-out in another tab is this one's as well: nothing of the user may stay in its memory. */
export function followOtherTabs(): void {
  globalThis.window?.addEventListener("storage", () => {
    const isSignedOut = useAuthRoutingStore.getState().status === "authed" && !readSessionToken();
    if (isSignedOut) void afterCalls().then(() => location.reload());
  });
}
