import { useEffect } from "react";
import { measureFirebaseOnDeviceConversionForAppVersion } from "#/src/analytics/native-bridge";
import { useGetUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import { useSession } from "#/src/services/auth/auth-client";
import {
  clearFacebookAdvancedMatchingUserData,
  syncFacebookAdvancedMatchingUserData,
} from "./advanced-matching";
import { identifyUser } from "./identify-user";

/** A user who signs in by phone has a made-up e-mail address at this domain. */
const PHONE_LOGIN_DOMAIN = process.env.EXPO_PUBLIC_PHONE_LOGIN_DOMAIN || "phone.mavu.invalid";

function realEmail(email = ""): string | undefined {
  const trimmed = email.trim();
  const isSynthetic = trimmed.toLowerCase().endsWith(`@${PHONE_LOGIN_DOMAIN.toLowerCase()}`);
  return trimmed && !isSynthetic ? trimmed : undefined;
}

const selectIdentity = ({ id, email, personal_number }: User) => ({
  id,
  email,
  phoneNumber: personal_number,
});

/** Keeps the observers informed: first of the session's user, then of what the backend knows of them. */
export function UserIdentitySync() {
  const { isLoading, isAuthenticated, user } = useSession();
  const { data: record } = useGetUser(selectIdentity, { enabled: isAuthenticated });
  const externalId = user?.externalId;
  const email = realEmail(user?.email);

  useEffect(() => {
    if (isLoading) return;
    if (!isAuthenticated) {
      identifyUser(null);
      void clearFacebookAdvancedMatchingUserData();
    } else if (record) {
      const { id: userId, ...contact } = record;
      identifyUser(record);
      void syncFacebookAdvancedMatchingUserData({ userId, ...contact });
      measureFirebaseOnDeviceConversionForAppVersion({ userId, ...contact });
    } else if (externalId) {
      identifyUser({ id: externalId, ...(email && { email }) });
      void syncFacebookAdvancedMatchingUserData({ userId: externalId, ...(email && { email }) });
    }
  }, [isLoading, isAuthenticated, record, externalId, email]);

  return null;
}
