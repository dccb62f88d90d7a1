import { nativeModuleOr } from "#/src/platform/native";
import type { CallForwardingModule as Contract } from "./contract";
import { createCallForwardingStandIn } from "./stand-in";

export type { UssdRequestMetadata } from "./contract";

export const CallForwardingModule: Contract = nativeModuleOr(
  "CallForwardingModule",
  createCallForwardingStandIn,
);
