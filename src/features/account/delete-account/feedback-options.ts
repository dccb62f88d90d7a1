import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";

/** Why somebody leaves, in the order shown. */
export const feedbackOptions: readonly { value: string; title: MessageDescriptor }[] = [
  { value: "cant_link_number", title: msg`I can't link my number to Mavu` },
  { value: "captions_not_accurate", title: msg`Captions are not accurate enough` },
  { value: "dont_use_app", title: msg`I don't use the app` },
  { value: "dont_know_how_to_use", title: msg`I'm not sure how to use the app` },
  { value: "privacy_concern", title: msg`I have a privacy concern` },
  { value: "other", title: msg`Other` },
];
