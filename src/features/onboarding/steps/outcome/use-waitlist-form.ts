/*
 * Holds the name and email for the waitlist, checks them and sends them to the server. `submit`
 * checks both fields first, then sends the request, and only its success moves the machine on
 * through `join`. Errors are replaced as a whole on each submit and cleared by field while the
 * user types.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { useAddUserToWaitList } from "#/src/api/queries/waitlist";
import { validateEmail } from "#/src/foundation/email";
import { useAuthFlow } from "../../auth/auth-flow";
import { useSend, useSnapshot } from "../../machine/flow";

interface WaitlistErrors {
  name?: string;
  email?: string;
  /** For a request that failed for another reason than what the user typed. */
  request?: string;
}

/** The short errors in this sheet end without a full stop. */
const trimTrailingPeriod = (text: string | undefined) => text?.replace(/\.$/, "");

export function useWaitlistForm() {
  const { t } = useLingui();
  const [name, setName] = useState("");
  const [email, setEmail] = useState("");
  const [errors, setErrors] = useState<WaitlistErrors>({});
  const { countryCode, waitlistPhoneNumber } = useSnapshot(({ context }) => context);
  const { fullPhone } = useAuthFlow();
  const { mutate, isPending } = useAddUserToWaitList();
  const join = useSend("SUBMIT.waitlist");

  const submit = () => {
    // The keyboard's send key can call this as well, so a disabled button alone wouldn't prevent a
    // second request.
    if (isPending) return;
    // Checked and sent without outer spaces: " Ann " becomes "Ann", and a name of only spaces
    // counts as missing.
    const entry = { name: name.trim(), email: email.trim() };
    const invalid = {
      name: entry.name ? undefined : t`Please enter your name`,
      email: trimTrailingPeriod(validateEmail(entry.email)),
    };
    setErrors(invalid);
    if (invalid.name || invalid.email) return;

    // The fallback to `fullPhone` applies to an empty waitlist number as well as to a missing one.
    const body = { ...entry, country_code: countryCode, phone_number: waitlistPhoneNumber || fullPhone };
    mutate(
      { body },
      {
        // The machine gets the same trimmed values as the server.
        onSuccess: () => join(entry),
        onError: () => setErrors({ request: t`We couldn't join the waitlist. Please try again.` }),
      },
    );
  };

  return {
    name,
    email,
    errors,
    isPending,
    canSubmit: !isPending && !errors.name && !errors.email,
    handleNameChange: (text: string) => {
      setName(text);
      setErrors({ ...errors, name: undefined });
    },
    handleEmailChange: (text: string) => {
      setEmail(text);
      // Only the name's error is kept, so an edit of the email also removes the message of a
      // failed request.
      setErrors({ name: errors.name });
    },
    submit,
  };
}
