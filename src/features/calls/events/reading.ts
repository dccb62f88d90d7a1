import { useCallStore } from "../engine/store";
import type { CallEntry } from "../engine/types";

export const getEntry = (callId: string): CallEntry | undefined => useCallStore.getState().calls.get(callId);

export const isActiveCall = (callId: string): boolean => useCallStore.getState().activeCallId === callId;
