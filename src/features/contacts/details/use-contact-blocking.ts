/*
 * Sends a contact's valid E.164 numbers to the backend in one request, to block or unblock them,
 * and reads from the loaded block list whether the contact counts as blocked.
 */
import { t } from "@lingui/core/macro";
import { useBlockNumber, useGetBlockedNumbers, useUnblockNumber } from "#/src/api/queries/blocked-numbers";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { getValidContactApiNumbers, type PhoneNumberItem } from "./phone-number-items";

const logger = getLogger("contact-details");

/** Blocks and unblocks all numbers of a contact together. */
export function useContactBlocking({ phoneNumberItems }: { phoneNumberItems: readonly PhoneNumberItem[] }) {
  const { data: blocked } = useGetBlockedNumbers();
  const blockNumber = useBlockNumber();
  const unblockNumber = useUnblockNumber();
  const numbers = getValidContactApiNumbers(phoneNumberItems);

  const change = (mutation: typeof blockNumber | typeof unblockNumber, action: "block" | "unblock") => {
    // A contact with nothing but short codes such as *611 has no number to send, so no request is
    // made.
    if (numbers.length === 0) return;
    mutation.mutate(
      { body: { blocked_numbers: numbers } },
      {
        onError: (error) => {
          logger.warn(`failed to ${action} contact details numbers`, { numbers, error });
          toast.error(t`Something went wrong`);
        },
      },
    );
  };

  // One blocked number is enough for isBlocked, and until the list has loaded it is false.
  return {
    blockableNumbers: numbers,
    isBlocked: numbers.some((number) => blocked?.blocked_numbers[number] !== undefined),
    onBlockContactPress: () => change(blockNumber, "block"),
    onUnblockContactPress: () => change(unblockNumber, "unblock"),
  };
}
