let played = false;

export const hasWelcomeIntroPlayed = (): boolean => played;
/** The introduction plays once in a run of the app. */
export const markWelcomeIntroPlayed = (): void => {
  played = true;
};
