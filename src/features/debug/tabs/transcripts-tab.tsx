/*
 * Draws a section per seed group and a row per action, and hands the pressed action's key to the
 * seed function from useTranscriptSeeding. That hook also says which action is running and whether
 * the database and the user are ready, which decides the notes at the bottom.
 */
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { DebugPage, DebugSection } from "../kit";
import { SEED_GROUPS, type SeedKey } from "../transcripts/actions";
import { useTranscriptSeeding } from "../transcripts/use-transcript-seeding";

interface ActionRowProps {
  title: string;
  cta: string;
  busy: boolean;
  onPress: () => void;
}

const ActionRow = ({ title, cta, busy, onPress }: ActionRowProps) => (
  <View className="flex-row items-center gap-4">
    <Text className="min-w-0 flex-1 text-neutral-strongest">{title}</Text>
    <Button variant="neutral" size="sm" loading={busy} aria-label={`${cta}: ${title}`} onPress={onPress}>
      <Text variant="body2High">{cta}</Text>
    </Button>
  </View>
);

const Note = ({ text }: { text: string }) => (
  <Text variant="caption1Normal" className="text-neutral-weak">
    {text}
  </Text>
);

/** Fills the transcripts with conversations of every awkward size. */
export function DebugTranscriptsTab() {
  // running is compared with each row's key, so the loading sign appears on the matching row
  // alone. Object.entries types its keys as plain strings; the cast to SeedKey in the press
  // handler holds because the keys come from SEED_GROUPS.
  const { isReady, isSignedIn, running, seed } = useTranscriptSeeding();
  return (
    <DebugPage>
      {SEED_GROUPS.map(({ title, actions }) => (
        <DebugSection key={title} title={title}>
          {Object.entries(actions).map(([key, action]) => (
            <ActionRow
              key={key}
              title={action.title}
              cta={action.cta}
              busy={running === key}
              onPress={() => void seed(key as SeedKey)}
            />
          ))}
        </DebugSection>
      ))}
      {isReady ? null : <Note text="Database is initializing… buttons will activate when it's ready." />}
      {isSignedIn ? null : <Note text="Sign in to seed data — fixtures are scoped to the current user." />}
    </DebugPage>
  );
}
