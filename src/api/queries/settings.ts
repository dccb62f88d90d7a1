import { useMutation, useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import type { ANSWERED_NOW } from "../changes";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import { getSettings, patchSettings } from "../operations";
import {
  getSettingsOptions,
  getSettingsQueryKey,
  optimisticMutation,
  patchSettingsMutation,
} from "../options";
import type { UserSettings } from "../types";
import { PERSISTED_WHILE_READ, type QueryReading } from "./reading";

/** Sends settings one after another, so that the last choice is also the last to arrive. */
const IN_ORDER = { scope: { id: "patchSettings" } };

/** The user's settings, reduced to what the caller needs; no data before the first answer. */
export function useSettings<Selected>(
  select: (settings: UserSettings) => Selected,
  options?: QueryReading<UserSettings, Selected>,
) {
  const client = useMavuClient();
  return useQuery({ ...getSettingsOptions({ client }), ...PERSISTED_WHILE_READ, select, ...options });
}

/** Fetches the settings at each mount and keeps them in memory; never re-renders its caller. */
export function useMountSettingsQuery(options?: QueryReading<UserSettings>): void {
  const client = useMavuClient();
  useQuery({
    ...getSettingsOptions({ client }),
    ...PERSISTED_WHILE_READ,
    refetchOnMount: "always",
    notifyOnChangeProps: [],
    ...options,
  });
}

export const getSettingsFromCache = (): UserSettings | undefined =>
  getQueryClient().getQueryData(getSettingsOptions({ client: getClient() }).queryKey);

export const patchSettingsChange = (client: ApiClient) =>
  optimisticMutation(
    { ...patchSettingsMutation({ client }), ...IN_ORDER },
    {
      queryKey: getSettingsQueryKey({ client }),
      mutationKey: ["patchSettings"],
      updater: (settings: UserSettings, { body }) => void Object.assign(settings, body),
    },
  );

export const usePatchSettings = (options?: typeof ANSWERED_NOW) =>
  useMutation({ ...patchSettingsChange(useMavuClient()), ...options });

export const setLanguageChange = (client: ApiClient) =>
  optimisticMutation(
    {
      mutationFn: async ({ language }: { language: string }) => {
        const body = { tts_language: language, stt_language: language };
        return (await patchSettings({ client, body, throwOnError: true })).data;
      },
      ...IN_ORDER,
    },
    {
      queryKey: getSettingsQueryKey({ client }),
      mutationKey: ["patchSettings", "language"],
      updater: (settings: UserSettings, { language }) => {
        settings.text_to_speech = language;
        settings.speech_to_text = language;
      },
    },
  );

/** Changes the call language: a tag of the call-language list. */
export const useSetLanguage = () => useMutation(setLanguageChange(useMavuClient()));

interface DictionaryChange {
  added: string[];
  removed: string[];
}

const changeWords = (words: string[] = [], { added, removed }: DictionaryChange): string[] => [
  ...added.filter((word) => !words.includes(word)),
  ...words.filter((word) => !removed.includes(word)),
];

export const changeDictionaryChange = (client: ApiClient) =>
  optimisticMutation(
    {
      mutationFn: async (change: DictionaryChange) => {
        // The backend accepts only the whole list, which another phone may have changed since it was read here.
        const { data: settings } = await getSettings({ client, throwOnError: true });
        const body = { personal_dictionary: changeWords(settings.personal_dictionary, change) };
        return (await patchSettings({ client, body, throwOnError: true })).data;
      },
      ...IN_ORDER,
    },
    {
      queryKey: getSettingsQueryKey({ client }),
      mutationKey: ["patchSettings", "dictionary"],
      updater: (settings: UserSettings, change) => {
        settings.personal_dictionary = changeWords(settings.personal_dictionary, change);
      },
    },
  );

/** Adds words to the personal dictionary, and takes others out. */
export const useChangeDictionary = () => useMutation(changeDictionaryChange(useMavuClient()));
