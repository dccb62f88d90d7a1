// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { ApiError } from "#/src/api/errors";
import { getSettingsQueryKey } from "#/src/api/options";
import { createTestBackend, refusal } from "#/src/api/testing";
import { getOnboardingApiErrorMessage, type OnboardingErrorCategory } from "./error-message";
import { useConfirmOnboardingSettingsSaved, useOnboardingSettingsMutation } from "./settings-mutation";
import { buildOnboardingSettingsPatch, type OnboardingAnswers } from "./settings-patch";
import { useSettingsSelectionController } from "./settings-selection";
import { useOnboardingSubmit } from "./submit";

/**
 * Each row overrides only the answers it is about, so the expected patch shows exactly which keys
 * those answers add.
 */
const NOTHING: OnboardingAnswers = {
  accountType: null,
  communicationPreference: null,
  hearingDevice: null,
  voice: null,
};

// The first row expects a neutral voice that nobody chose, as speaking without a voice implies it.
// In the third row the chosen voice wins over that default, and in the second, typing adds none.
// Testing for someone else saves nothing.
test.each<[object, Partial<OnboardingAnswers>]>([
  [
    { identity: "deaf", communication_preference: "speaking", voice_gender: "neutral" },
    { accountType: "myself", communicationPreference: "speaking" },
  ],
  [{ communication_preference: "typing" }, { communicationPreference: "typing" }],
  [
    {
      communication_preference: "speaking",
      voice_gender: "feminine",
      hearing_device_preference: "hearing-aids",
    },
    { communicationPreference: "speaking", voice: "feminine", hearingDevice: "hearingAids" },
  ],
  [{}, { accountType: "testingForSomeoneElse" }],
])("saves %j", (patch, answers) => {
  expect(buildOnboardingSettingsPatch({ ...NOTHING, ...answers })).toEqual(patch);
});

test("a choice goes on at once; its failure is told, taken back, and met again by the confirmation", async () => {
  // Used up in order: the first refusal meets the background save, the second meets the first
  // confirmation, and the empty answer lets the second confirmation succeed.
  const answers = [refusal(422), refusal(422), {}];
  const backend = createTestBackend({ "PATCH /settings": () => answers.shift() });
  const settingsKey = getSettingsQueryKey({ client: backend.client });
  // Seeds the cache, so that there is a former value to which a refused save can return.
  backend.queryClient.setQueryData(settingsKey, { voice_gender: "neutral", speech_to_text: "en-US" });
  const onSubmitSuccess = vi.fn();
  const { result } = renderHook(
    () => {
      const { mutateAsync } = useOnboardingSettingsMutation();
      const selection = useSettingsSelectionController<"masculine" | "feminine">({
        restored: null,
        onSubmit: (voice_gender) => mutateAsync({ body: { voice_gender } }),
        onSubmitSuccess,
        errorCategory: "settings",
        logLabel: "voice",
      });
      return { selection, confirm: useConfirmOnboardingSettingsSaved() };
    },
    { wrapper: backend.wrapper },
  );

  // Both taps fall into one `act`, before any request has started. The second is dropped because
  // the first has already marked the save as running.
  act(() => {
    result.current.selection.onSelect("masculine");
    result.current.selection.onSelect("feminine");
  });
  // Checked before anything is awaited, which shows that the next step opens without waiting for
  // the backend.
  expect(onSubmitSuccess.mock.calls).toEqual([["masculine"]]);
  expect(result.current.selection.selected).toBe("masculine");
  // "settings" has no correction text, so even a 422 ends in the generic one.
  await waitFor(() =>
    expect(result.current.selection.submitError).toBe("We couldn't save your choice. Please try again."),
  );
  // The optimistic "masculine" is gone from the cache after the refusal.
  expect(backend.queryClient.getQueryData(settingsKey)).toMatchObject({ voice_gender: "neutral" });

  const context = { ...NOTHING, voice: "masculine" as const };
  // The confirmation passes the error on to its caller instead of turning it into a text.
  await act(() => expect(result.current.confirm(context)).rejects.toBeInstanceOf(ApiError));
  await act(() => result.current.confirm(context));
  expect(backend.queryClient.getQueryData(settingsKey)).toMatchObject({ voice_gender: "masculine" });
  // Without answers the patch is empty, and no request goes out. That is why the count below is
  // three and not four.
  await act(() => result.current.confirm(NOTHING));
  expect(backend.lines().filter((line) => line === "PATCH /settings")).toHaveLength(3);
});

test("a step saves once for two taps and can be tried again", async () => {
  // Only the first call fails. Later calls return undefined, which the hook awaits like a finished
  // save.
  const mutateAsync = vi
    .fn()
    .mockRejectedValueOnce(new ApiError(422, "dob_invalid", "error", "PATCH", "/users/me"));
  const { result } = renderHook(() =>
    useOnboardingSubmit({ mutateAsync, errorCategory: "birthday", logLabel: "birthday" }),
  );
  const onSuccess = vi.fn();
  // The arguments 1 and 2 tell the taps apart: only 1 may reach the mutation, since the second
  // call comes while the first is running.
  await act(() => Promise.all([result.current.run(onSuccess, 1), result.current.run(onSuccess, 2)]));
  expect(mutateAsync.mock.calls).toEqual([[1]]);
  expect(result.current).toMatchObject({ isPending: false, submitError: "Enter a valid date of birth." });
  // A failed run must release the lock, or this third call would be dropped as well.
  await act(() => result.current.run(onSuccess, 3));
  // Once in total: the failed run and the dropped one must not open the next step.
  expect(onSuccess).toHaveBeenCalledTimes(1);
  expect(result.current.submitError).toBeUndefined();
});

// The rows fix the order of the checks: a known code beats the status, as the email row with its
// 500 shows, and the two consent rows differ only in being below 500 or not.
test.each<[OnboardingErrorCategory, number, string, string]>([
  ["name", 422, "user_name_invalid", "Enter your full legal name as it appears on your ID."],
  ["name", 422, "other", "We couldn't save your name. Please try again."],
  ["email", 500, "email_invalid_error", "Please enter a valid email address."],
  ["signedConsent", 400, "other", "Please check your signature and try again."],
  ["signedConsent", 500, "other", "We couldn't save your consent. Please try again."],
])("tells of a failed %s (%i %s)", (category, status, code, text) => {
  expect(getOnboardingApiErrorMessage(category, new ApiError(status, code, "error", "PATCH", "/"))).toBe(
    text,
  );
});
