import { useEffect, useState } from "react";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import { signOut } from "#/src/foundation/sign-out";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    app: {
      toast: typeof toast;
      alert: typeof Alert.alert;
      /** Makes the next render of the app throw. */
      crash(message: string): void;
      signOut: typeof signOut;
    };
  }
}

/** Lets a tester bring about what is otherwise rare. */
export function AppControls() {
  const [failure, setFailure] = useState<string>();
  useEffect(() => {
    if (HAS_PHONE_CONTROLS) exposeControls("app", { toast, alert: Alert.alert, crash: setFailure, signOut });
  }, []);
  if (failure) throw new Error(failure);
  return null;
}
