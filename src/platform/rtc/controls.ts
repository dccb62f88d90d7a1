import { wait } from "#/packages/core/wait";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import type { createAudioRoutes } from "./audio-routes";
import type { AudioDeviceType, CallEndReason, CallError } from "./contract";
import { type LineConnection, LineError } from "./line-connection";
import type { LineAction, LineMethod } from "./line-protocol";

/** Lets a tester play the far end and disturb the line. All of it concerns the newest call. */
interface LineControls {
  say(text: string, options?: { language?: string; from?: string }): Promise<void>;
  hangUp(reason?: CallEndReason): Promise<void>;
  /** Somebody calls the user. */
  callIn(number: string, displayName?: string): Promise<void>;
  answer(): Promise<void>;
  decline(): Promise<void>;
  join(number: string): Promise<void>;
  leave(number: string): Promise<void>;
  detectLanguage(tag: string): Promise<void>;
  clearDetectedLanguage(tag: string): Promise<void>;
  /** The connection breaks for that long; above 15 seconds it is given up. */
  drop(ms?: number): void;
  failNextStart(error: CallError): Promise<void>;
  endNextUnanswered(reason: CallEndReason): Promise<void>;
  rejectNext(method: LineMethod): Promise<void>;
  /** 10 makes everything on the line ten times as fast. */
  speed(factor: number): Promise<void>;
  /** The far end only says what it is told to. */
  quiet(on?: boolean): Promise<void>;
  flood(count: number): Promise<void>;
  /** Plugs in a headset, a speaker, a car. */
  connectAudio(type: AudioDeviceType, name: string): void;
  disconnectAudio(name: string): void;
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    line: LineControls;
  }
}

export function exposeLine(
  line: Pick<LineConnection, "request" | "drop">,
  routes: ReturnType<typeof createAudioRoutes>,
  ringingId: () => string,
): void {
  /** Tries again while the line has no token yet: a tester may be quicker than the app's start. */
  async function steer(action: LineAction): Promise<void> {
    for (let tries = 100; ; tries--) {
      try {
        return await line.request("steer", action);
      } catch (error) {
        if (tries === 0 || !(error instanceof LineError) || error.reason !== "unauthorized") throw error;
        await wait(50);
      }
    }
  }
  if (HAS_PHONE_CONTROLS)
    exposeControls("line", {
      say: (text, options) => steer({ do: "say", text, ...options }),
      hangUp: (reason) => steer({ do: "hang-up", reason }),
      callIn: (number, displayName) => steer({ do: "call-in", number, displayName }),
      answer: () => line.request("answer", { callId: ringingId() }),
      decline: () => line.request("reject", { callId: ringingId() }),
      join: (number) => steer({ do: "join", number }),
      leave: (number) => steer({ do: "leave", number }),
      detectLanguage: (tag) => steer({ do: "language", tag, detected: true }),
      clearDetectedLanguage: (tag) => steer({ do: "language", tag, detected: false }),
      drop: (ms = 3000) => line.drop(ms),
      failNextStart: (error) => steer({ do: "fail-start", error }),
      endNextUnanswered: (reason) => steer({ do: "end-unanswered", reason }),
      rejectNext: (method) => steer({ do: "reject", method }),
      speed: (factor) => steer({ do: "speed", factor }),
      quiet: (on = true) => steer({ do: "quiet", on }),
      flood: (count) => steer({ do: "flood", count }),
      connectAudio: routes.connect,
      disconnectAudio: routes.disconnect,
    });
}
