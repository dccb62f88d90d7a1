import { useRef, useState } from "react";
import { measureFirebaseOnDeviceConversionWithEmail } from "#/src/analytics/native-bridge";
import { validateEmail } from "#/src/foundation/email";
import { useSend, useSnapshot } from "../../machine/flow";
import { getOnboardingApiErrorMessage } from "../../saves/error-message";
import { useOnboardingUserMutation } from "../user-mutation";

interface EmailFault {
  error: string;
  /** "validation": found by the app. "api": the request was refused or failed. */
  errorKind: "validation" | "api";
}

export function useOnboardingEmailController() {
  const known = useSnapshot(({ context }) => context.emailDraft || context.email);
  const [text, setText] = useState(known);
  const [fault, setFault] = useState<EmailFault>();
  const { mutateAsync, isPending } = useOnboardingUserMutation();
  const sendDraft = useSend("UPDATE.email");
  const sendEmail = useSend("SUBMIT.email");
  const isSaving = useRef(false);

  const save = async (email: string): Promise<void> => {
    try {
      await mutateAsync({ body: { email } });
    } catch (error) {
      return setFault({ error: getOnboardingApiErrorMessage("email", error), errorKind: "api" });
    }
    measureFirebaseOnDeviceConversionWithEmail(email);
    sendEmail({ email });
  };

  return {
    email: text,
    handleEmailChange: (value: string) => {
      setText(value);
      sendDraft({ value });
      setFault(undefined);
    },
    error: fault?.error,
    errorKind: fault?.errorKind,
    loading: isPending,
    submit: async (): Promise<void> => {
      if (isSaving.current) return;
      const email = text.trim();
      const invalid = validateEmail(email);
      setFault(invalid ? { error: invalid, errorKind: "validation" } : undefined);
      if (invalid) return;
      isSaving.current = true;
      await save(email);
      isSaving.current = false;
    },
  };
}
