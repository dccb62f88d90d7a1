/*
 * Gives the components below it one session store, made when the provider mounts and registered as
 * the open visit until it unmounts. The hooks read that store from context: one selects state and
 * renders again when the selection changes, another hands out the actions, which stay the same
 * object.
 */
import { createContext, type ReactNode, use, useEffect, useState } from "react";
import { useStore } from "zustand";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { enterVisit } from "./open-visit";
import {
  createLiveTranscribeSessionStore,
  type LiveTranscribeSessionActions,
  type LiveTranscribeSessionState,
  type LiveTranscribeSessionStore,
} from "./session-store";

const SessionContext = createContext<LiveTranscribeSessionStore | null>(null);

/** Each opening of live transcribe has a session of its own. */
export function LiveTranscribeSessionStoreProvider({ children }: { children: ReactNode }) {
  // The initialiser runs for the first render, so later renders keep the transcript.
  const [store] = useState(createLiveTranscribeSessionStore);
  useEffect(() => enterVisit(store.getState().actions), [store]);
  return <SessionContext value={store}>{children}</SessionContext>;
}

export function useLiveTranscribeSessionStoreContext(): LiveTranscribeSessionStore {
  const store = use(SessionContext);
  if (!store) throw new ProviderMissingError("LiveTranscribeSessionStoreProvider");
  return store;
}

export const useLiveTranscribeSessionStore = <Selected,>(
  selector: (state: LiveTranscribeSessionState) => Selected,
): Selected => useStore(useLiveTranscribeSessionStoreContext(), selector);

export const useLiveTranscribeSessionActions = (): LiveTranscribeSessionActions =>
  useLiveTranscribeSessionStoreContext().getState().actions;
