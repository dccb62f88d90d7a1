import { ExpoSpeechRecognitionModule } from "expo-speech-recognition";
import type { ExpoSpeechRecognitionModuleType } from "expo-speech-recognition/build/ExpoSpeechRecognitionModule.types";
import type { SpeechRecogniser } from "./contract";

/** The library's types for browsers name the class in place of its instance. */
const library = ExpoSpeechRecognitionModule as unknown as ExpoSpeechRecognitionModuleType;

/** The recogniser of the phone, or of a browser that has one. */
export const systemRecogniser: SpeechRecogniser = {
  start: async ({ requiresOnDevice, servicePackage, volumeEvents, ...options }) =>
    library.start({
      ...options,
      requiresOnDeviceRecognition: requiresOnDevice,
      androidRecognitionServicePackage: servicePackage,
      volumeChangeEventOptions: { enabled: volumeEvents.enabled, intervalMillis: volumeEvents.intervalMs },
    }),
  stop: async () => library.stop(),
  abort: async () => library.abort(),
  // The library's payloads hold what the contract names, and more.
  addListener: (event, listener) => library.addListener(event, listener as never),
  supportsOnDeviceRecognition: () => library.supportsOnDeviceRecognition(),
  getRecognitionServices: () => library.getSpeechRecognitionServices(),
  getSupportedLocales: ({ servicePackage }) =>
    library.getSupportedLocales({ androidRecognitionServicePackage: servicePackage }),
  async downloadOfflineModel(options) {
    const { status } = await library.androidTriggerOfflineModelDownload(options);
    // A download that is only scheduled or offered counts as failed: the user needs the model now.
    return { status: status === "download_success" ? "success" : "failed" };
  },
};
