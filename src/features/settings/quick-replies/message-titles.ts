import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { QuickReplyType } from "#/src/features/calls";

export const MESSAGE_TITLES: Record<QuickReplyType, MessageDescriptor> = {
  intro: msg`Intro Message`,
  wait: msg`Wait Message`,
  repeat: msg`Repeat Message`,
};
