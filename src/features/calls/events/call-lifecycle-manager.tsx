import { useEffect } from "react";
import { useAuthTokenBridge } from "./auth-token-bridge";
import { installCallListeners } from "./call-listeners";
import { useCallPersistence } from "./transcript-saving";

/** Lets the phone's calls into the app for as long as it runs, signed in or not. */
export function CallLifecycleManager() {
  useAuthTokenBridge();
  useCallPersistence();
  useEffect(installCallListeners, []);
  return null;
}
