export type PostCallFeedbackStep = "vote" | "suggested-feedback" | "user-feedback" | "thank-you";

export interface PostCallFeedbackResult {
  /** Stars, 1 to 5. */
  vote: number;
  /** A reason's id or the user's own words; null for five stars. */
  feedback: string | null;
}

export interface PostCallFeedbackHandlers {
  /** Whether the backend has a record of the call, in which feedback can be saved. */
  isEnabled: boolean;
  onOpen: () => void;
  onClose: (result?: PostCallFeedbackResult) => void;
  /** Settles with the request. */
  onSubmit: (result: PostCallFeedbackResult) => Promise<void>;
}
