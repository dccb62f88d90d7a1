let played = false;

export const hasWelcomeIntroPlayed = (): boolean => played;
/** The introduction plays only once after each start of the app. */
export const markWelcomeIntroPlayed = (): void => {
  played = true;
};
