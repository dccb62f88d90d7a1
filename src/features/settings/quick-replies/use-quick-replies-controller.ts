import { useRouter } from "expo-router";
import { type QuickReplyType, quickRepliesActions, useQuickRepliesStore } from "#/src/features/calls";

interface ReplyChange {
  viewOnCallScreen?: boolean;
}

interface IntroChange extends ReplyChange {
  sendAsCallStarts?: boolean;
}

export function useQuickRepliesController() {
  const router = useRouter();
  const { intro, wait, repeat } = useQuickRepliesStore();

  const edit = (type: QuickReplyType) => () =>
    router.navigate({ pathname: "/settings/quick-reply-editor", params: { type } });
  const change =
    (type: QuickReplyType) =>
    ({ viewOnCallScreen }: ReplyChange) => {
      if (viewOnCallScreen !== undefined) quickRepliesActions.setViewOnCallScreen(type, viewOnCallScreen);
    };

  return {
    introMessage: intro,
    waitMessage: wait,
    repeatMessage: repeat,
    handleEditIntroMessage: edit("intro"),
    handleEditWaitMessage: edit("wait"),
    handleEditRepeatMessage: edit("repeat"),
    handleIntroChange({ sendAsCallStarts, ...shared }: IntroChange) {
      change("intro")(shared);
      if (sendAsCallStarts !== undefined) quickRepliesActions.setSendAsCallStarts(sendAsCallStarts);
    },
    handleWaitChange: change("wait"),
    handleRepeatChange: change("repeat"),
  };
}
