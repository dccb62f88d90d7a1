import { nativeModuleOr } from "#/src/platform/native";
import type { CallForwardingModule as Contract } from "./contract";
import { createCallForwarding } from "./phone";

export type { UssdRequestMetadata } from "./contract";

export const CallForwardingModule: Contract = nativeModuleOr("CallForwardingModule", createCallForwarding);
