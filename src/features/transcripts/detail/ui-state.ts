import { useReducer } from "react";

interface TranscriptDetailUiState {
  menuVisible: boolean;
  searchActive: boolean;
  /** As typed. */
  searchQuery: string;
  currentMatchIndex: number;
  // Each increase is one request to the view.
  scrollToMatchRequestId: number;
  scrollToBottomRequestId: number;
  activeMatchPulseRequestId: number;
}

type TranscriptDetailUiAction =
  | {
      type:
        | "openMenu"
        | "closeMenu"
        | "enterSearch"
        | "exitSearch"
        | "clearSearch"
        | "scrollToBottom"
        | "activeMatchPulseRequested";
    }
  | { type: "searchChanged"; value: string }
  | { type: "previousMatch" | "nextMatch"; matchesCount: number };

const INITIAL_UI_STATE: TranscriptDetailUiState = {
  menuVisible: false,
  searchActive: false,
  searchQuery: "",
  currentMatchIndex: 0,
  scrollToMatchRequestId: 0,
  scrollToBottomRequestId: 0,
  activeMatchPulseRequestId: 0,
};

function transcriptDetailUiReducer(
  state: TranscriptDetailUiState,
  action: TranscriptDetailUiAction,
): TranscriptDetailUiState {
  const goToMatch = (currentMatchIndex: number) => ({
    ...state,
    currentMatchIndex,
    scrollToMatchRequestId: state.scrollToMatchRequestId + 1,
  });
  switch (action.type) {
    case "openMenu":
      return { ...state, menuVisible: true };
    case "closeMenu":
      return { ...state, menuVisible: false };
    case "enterSearch":
      return { ...goToMatch(0), menuVisible: false, searchActive: true };
    case "exitSearch":
      return { ...state, searchActive: false, searchQuery: "", currentMatchIndex: 0 };
    case "clearSearch":
      return { ...state, searchQuery: "", currentMatchIndex: 0 };
    case "searchChanged":
      return { ...goToMatch(0), searchQuery: action.value };
    case "previousMatch":
      if (action.matchesCount === 0) return state;
      return goToMatch((state.currentMatchIndex > 0 ? state.currentMatchIndex : action.matchesCount) - 1);
    case "nextMatch":
      if (action.matchesCount === 0) return state;
      return goToMatch((state.currentMatchIndex + 1) % action.matchesCount);
    case "scrollToBottom":
      return { ...state, scrollToBottomRequestId: state.scrollToBottomRequestId + 1 };
    case "activeMatchPulseRequested":
      return { ...state, activeMatchPulseRequestId: state.activeMatchPulseRequestId + 1 };
  }
}

export const useTranscriptDetailUiState = () => useReducer(transcriptDetailUiReducer, INITIAL_UI_STATE);
