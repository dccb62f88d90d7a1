import { requireOptionalNativeModule } from "expo";

/** The phone's own module of that name where it is linked into the app, else the stand-in written here. */
export function nativeModuleOr<Contract extends object>(name: string, standIn: () => Contract): Contract {
  return requireOptionalNativeModule<Contract>(name) ?? standIn();
}
