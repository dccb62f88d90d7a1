import { memo, type ReactNode, useState } from "react";
import { View } from "react-native";
import { SPEAKER_COLORS } from "#/src/design-system/bubble";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { OwnLine } from "#/src/design-system/own-line";
import { Text } from "#/src/design-system/text";
import type { RelayCallMessage, RelayCallStrings } from "../contract";
import type { LineLook, Turn } from "./line-look";

const BUBBLES: Record<Exclude<LineLook, "heard" | "note">, { box: string; text: string }> = {
  typed: { box: "bg-surface-brand-strong", text: "text-onbrand-stronger" },
  tones: { box: "bg-surface-brand-strong", text: "text-onbrand-stronger" },
  spoken: { box: "bg-brand-weakest-enabled", text: "text-neutral-strongest" },
};

/** Captions have the size that their reader chose, whatever the phone's font scale; all else grows with them. */
const sized = (fontSize: number) => ({ fontSize, lineHeight: Math.round(fontSize * 1.3) });
const sizedBeside = (captionSize: number) => sized(Math.max(14, Math.round(captionSize * 0.65)));

interface StateMark {
  icon: MavuIconName;
  label: string;
}

function stateOf(message: RelayCallMessage, strings: RelayCallStrings): StateMark | undefined {
  if (message.kind === "dtmf") return { icon: "dial", label: strings.toneSent };
  if (message.kind !== "chat") return undefined;
  if (message.status === "sending" || message.status === "processing")
    return { icon: "ellipsis", label: strings.messageProcessing };
  if (message.status === "completed") return { icon: "check", label: strings.messageCompleted };
  return { icon: "check", label: strings.messageReceived };
}

/** The newest words are revised while they are spoken: a line that gets shorter keeps its room until the next one. */
function KeptRoom({ isNewest, children }: { isNewest: boolean; children: ReactNode }) {
  const [tallest, setTallest] = useState(0);
  return (
    <View
      style={isNewest ? { minHeight: tallest } : undefined}
      onLayout={
        isNewest
          ? ({ nativeEvent }) => setTallest((height) => Math.max(height, nativeEvent.layout.height))
          : undefined
      }
    >
      {children}
    </View>
  );
}

interface TranscriptLineProps extends Turn {
  message: RelayCallMessage;
  fontSize: number;
  isNewest: boolean;
  /** Perhaps written in the wrong language. */
  isUncertain: boolean;
  strings: RelayCallStrings;
}

function Note({ message, fontSize, strings }: Pick<TranscriptLineProps, "message" | "fontSize" | "strings">) {
  const text =
    message.kind === "system" && message.languageName
      ? strings.languageChangedTemplate.replace("{language}", message.languageName)
      : message.text;
  return (
    <Text
      allowFontScaling={false}
      className="self-center text-center text-neutral-strong"
      style={sizedBeside(fontSize)}
    >
      {text}
    </Text>
  );
}

function Heard({ message, speaker, speakerColor, fontSize, isUncertain }: TranscriptLineProps) {
  const isInterim = message.kind === "segment" && !message.isFinal;
  return (
    <>
      {speaker ? (
        <Text
          allowFontScaling={false}
          variant="title3High"
          className={cn("mb-1", speakerColor ? SPEAKER_COLORS[speakerColor] : "text-secondary-stronger")}
          style={sizedBeside(fontSize)}
        >
          {speaker}
        </Text>
      ) : null}
      <Text
        allowFontScaling={false}
        variant="title3Normal"
        className={isInterim || isUncertain ? "text-neutral-strong" : "text-neutral-strongest"}
        style={sized(fontSize)}
      >
        {message.text}
      </Text>
    </>
  );
}

function Own({
  message,
  look,
  fontSize,
  strings,
}: TranscriptLineProps & { look: Exclude<LineLook, "heard" | "note"> }) {
  const { box, text } = BUBBLES[look];
  const state = stateOf(message, strings);
  return (
    <OwnLine text={message.text} state={state?.label} className="flex-row items-end justify-end gap-2">
      {state ? (
        <View role="img" accessibilityLabel={state.label} className="pb-3">
          <MavuIcon
            name={state.icon}
            size={Math.min(24, sizedBeside(fontSize).fontSize)}
            className="text-icon-neutral-strong"
          />
        </View>
      ) : null}
      <View className={cn("max-w-[88%] shrink rounded-3xl rounded-br-base px-4 py-2.5", box)}>
        <Text
          allowFontScaling={false}
          variant="title3Normal"
          className={cn(text, look === "tones" && "tracking-widest")}
          style={sized(fontSize)}
        >
          {message.text}
        </Text>
      </View>
    </OwnLine>
  );
}

function Line(props: TranscriptLineProps) {
  const { look, opens, fontSize, isNewest } = props;
  return (
    // Further lines of the same speaker stand closer together.
    <View style={{ paddingTop: Math.round(fontSize * (opens ? 0.8 : 0.25)) }}>
      <KeptRoom key={fontSize} isNewest={isNewest}>
        {look === "note" ? (
          <Note {...props} />
        ) : look === "heard" ? (
          <Heard {...props} />
        ) : (
          <Own {...props} look={look} />
        )}
      </KeptRoom>
    </View>
  );
}

/** Each new word renders the transcript again: `memo` leaves out all lines that haven't changed. */
export const TranscriptLine = memo(Line);
