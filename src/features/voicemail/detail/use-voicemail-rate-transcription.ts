import { useState } from "react";
import { useRateVoicemailTranscription, useVoicemailsList } from "#/src/api/queries/voicemails";
import { playImpactHaptic } from "#/src/design-system/haptics";

export const VoicemailTranscriptionRating = { Good: "good", Bad: "bad" } as const;
export type VoicemailTranscriptionRating =
  (typeof VoicemailTranscriptionRating)[keyof typeof VoicemailTranscriptionRating];

const RATINGS: readonly unknown[] = Object.values(VoicemailTranscriptionRating);
const isRating = (value: unknown): value is VoicemailTranscriptionRating => RATINGS.includes(value);

/** The user's rating of a transcription, which can be given once for each voicemail. */
export function useVoicemailRateTranscription(id: string) {
  const { data } = useVoicemailsList();
  const { mutate: rate } = useRateVoicemailTranscription();
  const [given, setGiven] = useState<VoicemailTranscriptionRating>();

  const listed = data?.pages.flatMap((page) => page.data).find((voicemail) => voicemail.id === id);
  const known = isRating(listed?.rating) ? listed.rating : undefined;
  const rateState = given ?? known;

  return {
    rateState,
    onRatePress(rating: VoicemailTranscriptionRating): void {
      if (rateState) return;
      playImpactHaptic("light");
      setGiven(rating);
      rate({ body: { id, rating } });
    },
    /** Undefined until the list of voicemails is loaded. */
    wasInitiallyRated: data && given === undefined && known !== undefined,
  };
}
