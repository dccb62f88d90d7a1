import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Chip } from "#/src/design-system/chip";
import { MavuIcon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { commitWord, typeWord } from "./dictionary";

function DictionaryChip({ word, onRemove }: { word: string; onRemove: (word: string) => void }) {
  const { t } = useLingui();
  return (
    <Pressable
      role="button"
      accessibilityLabel={t`Remove ${word} from personal dictionary`}
      accessibilityHint={t`Double tap to remove this word`}
      testID={`language-tone-dictionary-chip-${word}`}
      onPress={() => onRemove(word)}
    >
      {({ pressed }) => (
        <Chip state={pressed ? "pressed" : "default"} className="h-auto min-h-9">
          <View className="shrink">
            <Chip.Label maxFontSize={32}>{word}</Chip.Label>
          </View>
          <Chip.Icon name="x" maxDimensions={32} />
        </Chip>
      )}
    </Pressable>
  );
}

interface PersonalDictionarySectionProps {
  input: string;
  onInputChange: (text: string) => void;
  /** Absent until they are known: a list saved before would replace the user's own. */
  words?: readonly string[];
  onChangeWords: (words: string[]) => void;
}

export function PersonalDictionarySection({
  input,
  onInputChange,
  words,
  onChangeWords,
}: PersonalDictionarySectionProps) {
  const { t } = useLingui();
  const known = words ?? [];
  const apply = (entry: ReturnType<typeof commitWord>) => {
    onInputChange(entry.input);
    if (entry.words) onChangeWords(entry.words);
  };
  return (
    <View className="gap-3">
      <View className="gap-1 px-4">
        <Text
          role="heading"
          variant="ppmoriSubheadingHigh"
          maxFontSize={24}
          className="text-neutral-stronger"
        >
          <Trans>Personal Dictionary</Trans>
        </Text>
        <Text variant="caption1Normal" maxFontSize={20} className="text-neutral-strong">
          <Trans>
            Add words, names, and phrases you use frequently to improve the accuracy of our captions.
          </Trans>
        </Text>
      </View>
      <Input size="compact" radius="xl" disabled={!words} className="pl-4">
        <MavuIcon name="book" size={20} className="text-icon-neutral-weak" />
        <Input.Text
          value={input}
          onChangeText={(text) => apply(typeWord(text, input, known))}
          onSubmitEditing={() => apply(commitWord(input, known))}
          submitBehavior="blurAndSubmit"
          returnKeyType="done"
          textVariant="body2"
          maxFontSize={22}
          placeholder={t`Type your words here`}
          accessibilityLabel={t`Add a word to your personal dictionary`}
          accessibilityHint={t`Type a word and press return, space, or comma to save it`}
          testID="language-tone-dictionary-input"
          className="px-2"
        />
      </Input>
      {known.length > 0 ? (
        <View className="flex-row flex-wrap gap-2">
          {known.map((word) => (
            <DictionaryChip
              key={word}
              word={word}
              onRemove={(removed) => onChangeWords(known.filter((other) => other !== removed))}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}
