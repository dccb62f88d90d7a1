import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { toast } from "#/src/design-system/toast";
import { speechRecogniser } from "#/src/platform/speech-recogniser";
import { createLiveTranscribeSessionStore } from "../session/session-store";
import { createOnlineNetworkStatus } from "./online-network-status";
import { createSpeechRecognitionEngine, normalizeVolume } from "./speech-recognition-engine";

// The system's recogniser brings modules along that only the bundler can load.
vi.mock("expo-speech-recognition", () => ({ ExpoSpeechRecognitionModule: {} }));

beforeEach(() => {
  vi.useFakeTimers();
  for (const level of ["info", "warn", "error"] as const)
    vi.spyOn(console, level).mockImplementation(() => {});
  toast.dismiss();
});

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const toasts = () => toast.getToasts().map(({ id, title }) => `${id}: ${title}`);

/** An engine in a room where nobody speaks unasked. */
async function listen(locale = "en-US") {
  const { room } = globalThis.__phone;
  room.talk(false);
  room.pace(1);
  room.services(["phone.speech"], { locales: ["en-US", "fr-CA"], installedLocales: ["en-US"] });
  room.download("success", 1000);
  room.starts.length = 0;
  const session = createLiveTranscribeSessionStore();
  const isMountedRef = { current: false };
  const engine = createSpeechRecognitionEngine({
    session,
    isMountedRef,
    network: createOnlineNetworkStatus(isMountedRef),
    locale,
  });
  onTestFinished(engine.mount());
  const start = async () => {
    void engine.start();
    await pass(200);
  };
  await start();
  const say = async (sentence: string, options?: { unfinished: boolean }) => {
    void room.say(sentence, options);
    await pass(3000);
  };
  const texts = () => session.getState().transcription.map(({ text }) => text);
  return { room, session, engine, start, say, texts, state: session.getState };
}

test("speech becomes text, with the offline model that is installed", async () => {
  const { room, say, texts, state } = await listen();
  expect(room.starts).toMatchObject([
    { lang: "en-US", requiresOnDevice: true, servicePackage: "phone.speech", continuous: true },
  ]);
  await say("The soup is ready");
  expect(texts()).toEqual(["The soup is ready"]);
  expect(state()).toMatchObject({ isTranscribing: true, isListening: true });
  expect([-2, 3.5, 12, Number.NaN, undefined].map(normalizeVolume)).toEqual([0, 0.35, 1, 0, 0]);
});

test.each(["silence", "end"] as const)(
  "goes on listening after: %s; and keeps what was said",
  async (event) => {
    const { room, say, texts, state } = await listen();
    await say("Half a", { unfinished: true });
    room[event]();
    await pass(200);
    await say("New sentence");
    expect(texts()).toEqual(["Half a", "New sentence"]);
    expect(room.starts).toHaveLength(2);
    expect(state()).toMatchObject({ isTranscribing: true, isListening: true });
  },
);

test("a recogniser that ends as soon as it starts is given up, with a word to the user", async () => {
  const { room, state } = await listen();
  for (let count = 0; count < 6 && state().isTranscribing; count++) {
    room.end();
    await pass(200);
  }
  expect(state()).toMatchObject({ isTranscribing: false, isListening: false });
  expect(toasts()).toEqual(["lt-start-error: Live Transcribe couldn't start. Try again."]);
  expect(room.starts.length).toBeLessThan(6);
});

test.each([
  ["the microphone is taken away", "audio-capture"],
  ["the service refuses", "service-not-allowed"],
  ["the network is lost", "network"],
])("a sentence that was read stays when listening goes on after: %s", async (_what, error) => {
  const { room, start, say, texts, state } = await listen();
  await say("Take the blue pill at eight and the red one", { unfinished: true });
  room.fail(error);
  await pass(200);
  expect(state().isTranscribing).toBe(false);
  await start();
  await say("Hello again.");
  expect(texts()).toEqual(["Take the blue pill at eight and the red one", "Hello again."]);
});

test("a recogniser that is busy is asked again after a moment", async () => {
  const { room, say, texts, state } = await listen();
  await say("First.");
  room.fail("busy");
  await pass(1500);
  expect(state()).toMatchObject({ isTranscribing: true, isListening: true });
  await say("Second.");
  expect(texts()).toEqual(["First.", "Second."]);
  expect(toasts()).toEqual([]);
});

test("a recogniser that has heard and opens the microphone no more is given up", async () => {
  const { room, say, state } = await listen();
  await say("Hello.");
  const starting = vi.spyOn(speechRecogniser, "start").mockResolvedValue();
  room.end();
  await pass(30_000);
  expect(state().isTranscribing).toBe(false);
  expect(toasts()).toEqual(["lt-start-error: Live Transcribe couldn't start. Try again."]);
  starting.mockRestore();
});

test("a recogniser that never opens the microphone is started again, and nothing says that it listens", async () => {
  const { room, state } = await listen();
  vi.spyOn(speechRecogniser, "start").mockResolvedValueOnce();
  room.silence();
  await pass(2000);
  expect(state()).toMatchObject({ isTranscribing: true, isListening: false });
  await pass(4000);
  expect(state()).toMatchObject({ isTranscribing: true, isListening: true });
});

test("a clear in the middle of a sentence drops the rest of it", async () => {
  const { session, engine, say, texts, room } = await listen();
  await say("This is nobody's", { unfinished: true });
  const clear = () => {
    const { actions, transcription } = session.getState();
    actions.ignoreTranscriptionId(transcription.at(-1)?.uid ?? "");
    engine.restartAfterClear();
    actions.clearTranscription();
  };
  clear();
  await pass(300);
  await say("Next");
  expect(texts()).toEqual(["Next"]);

  // Clears between two sessions, when none is running that could end.
  await say("Again a", { unfinished: true });
  room.silence();
  await pass(10);
  clear();
  await pass(3000);
  await say("And on");
  expect(texts()).toEqual(["And on"]);
  room.end();
  await pass(200);
  await say("Still here");
  expect(texts()).toEqual(["And on", "Still here"]);
});

test("a pause while no session runs costs no word of the next ones", async () => {
  const { room, engine, start, say, texts } = await listen();
  room.silence();
  engine.pause();
  await start();
  for (const sentence of ["One.", "Two."]) {
    await say(sentence);
    room.end();
    await pass(200);
  }
  await say("Three.");
  expect(texts()).toEqual(["One.", "Two.", "Three."]);
});

test("a sentence that is still revised as the user stops is written once", async () => {
  const { room, engine, say, texts } = await listen();
  await say("The soup is", { unfinished: true });
  vi.spyOn(speechRecogniser, "abort").mockResolvedValueOnce();
  engine.stop();
  room.emit("result", { results: [{ transcript: "The soup is ready" }], isFinal: false });
  expect(texts()).toEqual(["The soup is"]);
});

test("a lost network pauses a session that needs it, and says what helps", async () => {
  const { room, say, start, state } = await listen("xx-XX");
  // No service lists the language, and its model can't be had.
  room.download("failed");
  expect(toasts()).toEqual(["lt-offline-model-download: Downloading offline model..."]);
  await pass(2000);
  expect(room.starts.at(-1)).toMatchObject({ requiresOnDevice: true });
  room.fail("language-not-supported");
  await pass(200);
  expect(toasts()).toEqual([
    "lt-offline-model-download: Offline model unavailable. Using online recognition.",
  ]);
  expect(room.starts.at(-1)).toMatchObject({ requiresOnDevice: false });

  room.emit("error", { error: "network", message: "" });
  await say("Still here");
  expect(toasts()[0]).toBe(
    "lt-network-degraded: No internet connection. Transcription quality may be lower.",
  );
  room.silence();
  await pass(200);
  expect(state().isTranscribing).toBe(true);
  room.fail("network");
  expect(state().isTranscribing).toBe(false);
  expect(toasts()[0]).toBe("lt-network-interrupted: Offline: download model to keep transcribing");
  await start();
  expect(state().isTranscribing).toBe(true);
});

test("another language is listened to at once", async () => {
  const { room, engine, say, texts } = await listen();
  await say("Hello and", { unfinished: true });
  void engine.setLocale("fr-CA");
  await pass(2000);
  await say("Bonjour");
  expect(room.starts.map(({ lang }) => lang)).toEqual(["en-US", "fr-CA"]);
  expect(texts()).toEqual(["Hello and", "Bonjour"]);
});

test("a start that fails is told; a stop during a download starts nothing afterwards", async () => {
  const { room, engine, state } = await listen();
  engine.stop();
  await pass(200);
  room.failNext("start");
  await expect(engine.start()).rejects.toThrow("refused to start");
  expect(state().isTranscribing).toBe(false);
  expect(toasts()).toHaveLength(1);

  void engine.setLocale("fr-CA");
  void engine.start();
  await pass(100);
  engine.stop();
  await pass(3000);
  expect(room.isListening()).toBe(false);
  expect(room.starts).toHaveLength(1);
});
