import { nativeModuleOr } from "#/src/platform/native";
import type { ContactsModule } from "./contract";
import { createContactsStandIn } from "./stand-in";

export type * from "./contract";

export const MavuContactsModule: ContactsModule = nativeModuleOr("MavuContactsModule", createContactsStandIn);
