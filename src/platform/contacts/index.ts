import { nativeModuleOr } from "#/src/platform/native";
import type { ContactsModule } from "./contract";
import { createContacts } from "./phone";

export type * from "./contract";

export const MavuContactsModule: ContactsModule = nativeModuleOr("MavuContactsModule", createContacts);
