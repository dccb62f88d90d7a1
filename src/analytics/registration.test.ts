/*
 * Tests how onboarding reports a finished registration and the campaign that led to it. The
 * campaign lives in a store shared by the whole module, is patched into the user's record once,
 * and is handled differently by account deletion and sign-out. Registration events depend on the
 * account and its communication preference, not on whether the campaign could be saved.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import {
  ONBOARDING_ATTRIBUTION_INITIAL_STATE,
  onboardingAttributionActions,
  trackOnboardingAttributionIfNeeded,
  trackOnboardingRegistrationCompletion,
  useOnboardingAttributionStore,
} from "./registration";

// Puts the shared store back, so that no campaign or sent mark carries over between tests.
beforeEach(() => useOnboardingAttributionStore.setState(ONBOARDING_ATTRIBUTION_INITIAL_STATE));

test("the campaign reaches the user's record once, and again only after a failure", async () => {
  const updateUser = vi.fn().mockRejectedValueOnce(new Error("offline")).mockResolvedValue(undefined);
  // A medium of blanks counts as none. `updateUser` isn't called either, as its one rejection is
  // still there for the next attempt.
  onboardingAttributionActions.setAttributionMedium("  ");
  expect(await trackOnboardingAttributionIfNeeded({ updateUser })).toEqual({ status: "skipped" });

  onboardingAttributionActions.setAttributionMedium("other", "a friend");
  onboardingAttributionActions.setAttributionSource("survey");
  // The failure reaches the caller and doesn't mark the campaign as sent, so the next call tries
  // again.
  await expect(trackOnboardingAttributionIfNeeded({ updateUser })).rejects.toThrow("offline");
  const patch = {
    campaign_name: "",
    campaign_medium: "other",
    campaign_source: "survey",
    user_reported_medium: "a friend",
  };
  expect(await trackOnboardingAttributionIfNeeded({ updateUser })).toEqual({ status: "tracked", patch });
  expect(updateUser).toHaveBeenLastCalledWith({ body: patch });
  // After a success the same campaign isn't sent twice.
  expect(await trackOnboardingAttributionIfNeeded({ updateUser })).toEqual({ status: "skipped" });

  onboardingAttributionActions.resetForAccountDeletion();
  expect(useOnboardingAttributionStore.getState()).toEqual(ONBOARDING_ATTRIBUTION_INITIAL_STATE);
});

// Re-enrollment picks the first event. A second follows just for the account "me" with a
// preference: "speaking" gives the cts event, "typing" the relay one.
test.each([
  [false, "me", "speaking", ["user_registration_completed", "cts_user_signup_completed"]],
  [true, "me", "typing", ["user_re_enrollment_completed", "relay_user_signup_completed"]],
  [false, "testingForSomeoneElse", "speaking", ["user_registration_completed"]],
  [false, "me", undefined, ["user_registration_completed"]],
])(
  "re-enrolled %s, account %s, %s: %o",
  async (isReEnrollment, accountType, communicationPreference, expected) => {
    const track = vi.fn().mockResolvedValue(undefined);
    const logger = { warn: vi.fn() };
    await trackOnboardingRegistrationCompletion({
      // The campaign fails in every case, yet the registration events must still be tracked and
      // the error only logged.
      attributionTracker: () => Promise.reject(new Error("offline")),
      context: { accountType, communicationPreference },
      isReEnrollment,
      logger,
      track,
    });
    expect(track.mock.calls).toEqual(expected.map((event) => [event, {}]));
    expect(logger.warn).toHaveBeenCalledWith("[onboarding] attribution tracking failed", {
      err: expect.any(Error),
    });
  },
);

test("a sign-out keeps the campaign, but not what the user wrote", () => {
  onboardingAttributionActions.setAttributionMedium("other", "my audiologist");
  // Runs the registered sign-out resets themselves, so the test also fails if the store's reset
  // isn't among them.
  for (const { reset } of getSignOutResets()) reset();
  // The chosen medium survives, while the free text is emptied.
  expect(useOnboardingAttributionStore.getState()).toMatchObject({ medium: "other", userReportedMedium: "" });
});
