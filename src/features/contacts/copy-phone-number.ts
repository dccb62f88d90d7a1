import { t } from "@lingui/core/macro";
import { toast } from "#/src/design-system/toast";
import { clipboard } from "#/src/platform/clipboard";

export async function copyPhoneNumber(phoneNumber: string): Promise<void> {
  try {
    await clipboard.write(phoneNumber);
    toast.success(t`Number copied to clipboard`);
  } catch {
    toast.error(t`Something went wrong`);
  }
}
