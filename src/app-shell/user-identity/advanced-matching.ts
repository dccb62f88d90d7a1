import { setFacebookUserData } from "#/src/analytics/native-bridge";
import { getLogger } from "#/src/foundation/logger";

const logger = getLogger("analytics");

interface MatchedUser {
  userId: string;
  email?: string;
  phoneNumber?: string;
}

let lastKey: string | undefined;

const normalize = (text = "") => text.trim().toLowerCase();

/** An E.164 number as its digits alone. */
const phoneDigits = (phoneNumber = "") => /^\+([1-9]\d{1,14})$/.exec(phoneNumber.trim())?.[1];

/** Lets the ad network recognise the user; the same data is sent once. */
export async function syncFacebookAdvancedMatchingUserData(user: MatchedUser): Promise<void> {
  const externalId = normalize(user.userId);
  if (!externalId) return clearFacebookAdvancedMatchingUserData();
  const email = normalize(user.email);
  const phone = phoneDigits(user.phoneNumber);
  const key = `${externalId}:${email}:${phone ?? ""}`;
  if (key === lastKey) return;
  lastKey = key;
  try {
    await setFacebookUserData({ externalId, ...(email && { email }), ...(phone && { phone }) });
  } catch (error) {
    // The next sync sends again.
    if (lastKey === key) lastKey = undefined;
    logger.warn("Meta advanced matching sync failed", { error });
  }
}

export async function clearFacebookAdvancedMatchingUserData(): Promise<void> {
  lastKey = undefined;
  try {
    await setFacebookUserData(null);
  } catch (error) {
    logger.warn("Meta advanced matching clear failed", { error });
  }
}
