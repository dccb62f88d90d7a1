export const MessageKind = {
  Segment: "segment",
  Nst: "nst",
  Chat: "chat",
  Dtmf: "dtmf",
  System: "system",
} as const;
export type MessageKind = (typeof MessageKind)[keyof typeof MessageKind];
