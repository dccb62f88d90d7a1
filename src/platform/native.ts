import { requireOptionalNativeModule } from "expo";

/** The phone's own module of that name where it is linked into the app, else the project's own. */
export function nativeModuleOr<Contract extends object>(name: string, own: () => Contract): Contract {
  return requireOptionalNativeModule<Contract>(name) ?? own();
}
