import { useEffect, useState } from "react";

import type { OrderedMap } from "#/packages/core/ordered-map";
import { commitNow } from "#/src/platform/commit-now";
import { exposeControls } from "#/src/platform/phone";
import { MavuRelayCallView } from "..";
import type { MavuRelayCallViewProps, RelayCallMessage } from "../contract";
import { getRelayCallStrings } from "../controller/relay-call-strings";
import { conversation, hear, ME, PARTICIPANTS, sayNextWord } from "./conversation";

type DataProps = Partial<MavuRelayCallViewProps>;

declare module "#/src/platform/phone" {
  interface PhoneControls {
    relayCallDemo: {
      set(props: DataProps): void;
      /** Starts anew with so many lines. */
      start(lines: number, isConference?: boolean): void;
      say(words: number): void;
      /** Adds a caption, or changes the last one until that is final. */
      hear(text: string, isFinal: boolean): void;
      /** The callbacks that the view has called, with their arguments. */
      events: [name: string, payload: unknown][];
      /** Milliseconds from a new word to its finished layout, for each of so many words. */
      measure(words: number): Promise<number[]>;
    };
  }
}

const phone = { id: "phone", uid: "phone", name: "Phone", type: "earpiece", routeIcon: "earpiece" } as const;
const speaker = {
  id: "speaker",
  uid: "speaker",
  name: "Speaker",
  type: "speaker",
  routeIcon: "speaker",
} as const;

const DATA: Omit<MavuRelayCallViewProps, `on${string}` | "messages" | "strings"> = {
  audioDevices: [phone, speaker],
  callName: "demo",
  callState: "connected",
  captionsEnabled: true,
  draft: "",
  elapsedSeconds: 65,
  footerAccessories: [],
  introPromptVisible: false,
  isReconnecting: false,
  keepsTyping: true,
  localUserId: ME,
  micDisabled: false,
  muted: false,
  nativeCallId: "demo",
  overlayItems: [],
  participants: PARTICIPANTS,
  sendActionsEnabled: true,
  selectedAudioDevice: phone,
  repeatEnabled: true,
  repeatMessage: "Can you repeat?",
  sendMessageOnReturn: false,
  title: "Ada Moreno",
  transcriptFontSize: 22,
  uncertainCaptionsSince: null,
  waitFirstMessage: "I'm typing my reply, bear with me.",
  waitIndicatorEnabled: true,
  waitIndicatorText: "Asking Ada Moreno to be patient",
  waitLoopMessages: ["Hold on, typing.", "One moment."],
  introMessage: "Hi, I am using text to communicate. Please be patient.",
  keyboardOpenRequestId: 0,
  keyboardRestoreRequestId: 0,
  suppressKeyboardAvoidance: false,
  statusBarHeightDp: 24,
};

const events: [string, unknown][] = [];
const report = (name: string) => (payload?: unknown) => void events.push([name, payload]);

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

/** A call that `window.__phone.relayCallDemo` drives, to look at the view in every state and to measure it. */
export function RelayCallDemo() {
  const [props, setProps] = useState<DataProps>({});
  const [messages, setMessages] = useState<OrderedMap<RelayCallMessage>>(() => conversation(11, false));

  useEffect(() => {
    let isConference = false;
    let calls = 0;
    const sayWord = () => setMessages((current) => sayNextWord(current, isConference));
    exposeControls("relayCallDemo", {
      events,
      set: (changes) => setProps((current) => ({ ...current, ...changes })),
      start(lines, conference = false) {
        isConference = conference;
        setProps((current) => ({ ...current, nativeCallId: `demo-${++calls}` }));
        setMessages(conversation(lines, isConference));
      },
      say(words) {
        for (let word = 0; word < words; word++) sayWord();
      },
      hear: (text, isFinal) => setMessages((current) => hear(current, text, isFinal)),
      async measure(words) {
        const times: number[] = [];
        for (let word = 0; word < words; word++) {
          await nextFrame();
          const start = performance.now();
          commitNow(sayWord);
          document.body.getBoundingClientRect();
          times.push(performance.now() - start);
        }
        return times;
      },
    });
  }, []);

  return (
    <MavuRelayCallView
      {...DATA}
      strings={getRelayCallStrings()}
      {...props}
      messages={messages}
      onComposerTextChange={({ text }) => {
        events.push(["onComposerTextChange", { text }]);
        setProps((current) => ({ ...current, draft: text }));
      }}
      onSendChatMessage={({ text }) => {
        events.push(["onSendChatMessage", { text }]);
        setMessages((current) =>
          current.set(`sent-${current.size}`, {
            kind: "chat",
            segmentId: `sent-${current.size}`,
            sender: "user_me",
            text,
            status: "processing",
            createdAt: Date.now(),
          }),
        );
      }}
      onSendDtmfDigit={report("onSendDtmfDigit")}
      onEndCallPress={report("onEndCallPress")}
      onMuteToggle={() => setProps((current) => ({ ...current, muted: !current.muted }))}
      onCaptionsToggle={() =>
        setProps((current) => ({ ...current, captionsEnabled: !current.captionsEnabled }))
      }
      onAudioRoutePress={() =>
        setProps((current) => ({
          ...current,
          selectedAudioDevice: current.selectedAudioDevice?.id === "speaker" ? phone : speaker,
        }))
      }
      onSelectAudioDevice={report("onSelectAudioDevice")}
      onCallOptionsPress={report("onCallOptionsPress")}
      onUseIntroMessage={() => setProps((current) => ({ ...current, introPromptVisible: false }))}
      onWaitMessageDue={report("onWaitMessageDue")}
      onFooterAccessoryPress={report("onFooterAccessoryPress")}
      onOverlayActionPress={report("onOverlayActionPress")}
    />
  );
}
