import { z } from "zod";
import { CallEndReason, CallError } from "#/src/platform/rtc/contract";
import { LINE_TEXT_LENGTH, type LineMethod, type LineMethods } from "#/src/platform/rtc/line-protocol";

const call = z.object({ callId: z.string() });
/** A short number such as 911 may come with the country's calling code before it. */
const number = z
  .string()
  .transform((text) => text.replace(/^\+\d{1,3}(\d{3})$/, "$1"))
  .pipe(z.string().regex(/^(\+[1-9]\d{6,14}|[1-9]\d{2})$/, CallError.InvalidPhoneNumber));
const text = z.string().min(1).max(LINE_TEXT_LENGTH);

export const helloSchema = z.object({
  line: z.string().min(1),
  former: z.string().optional(),
  heard: z.number().int().nonnegative(),
});

const message = call.extend({ messageId: z.uuid() });

const METHODS = [
  "start",
  "end",
  "answer",
  "reject",
  "hold",
  "resume",
  "mute",
  "captions",
  "chat",
  "tone",
  "typing",
  "language",
  "invite",
  "code",
  "check",
] as const satisfies LineMethod[];

export const actionSchema = z.discriminatedUnion("do", [
  z.object({ do: z.literal("say"), text, language: z.string().optional(), from: z.string().optional() }),
  z.object({ do: z.literal("hang-up"), reason: z.enum(CallEndReason).optional() }),
  z.object({ do: z.literal("call-in"), number: z.string().min(1), displayName: z.string().optional() }),
  z.object({ do: z.literal("join"), number }),
  z.object({ do: z.literal("leave"), number: z.string() }),
  z.object({ do: z.literal("language"), tag: z.string().min(2), detected: z.boolean().optional() }),
  z.object({ do: z.literal("drop"), ms: z.number().nonnegative() }),
  z.object({ do: z.literal("fail-start"), error: z.enum(CallError) }),
  z.object({ do: z.literal("end-unanswered"), reason: z.enum(CallEndReason) }),
  z.object({ do: z.literal("reject"), method: z.enum(METHODS) }),
  z.object({ do: z.literal("speed"), factor: z.number().positive().max(1000) }),
  z.object({ do: z.literal("quiet"), on: z.boolean() }),
  z.object({ do: z.literal("flood"), count: z.number().int().positive().max(20_000) }),
]);

/** What each request must carry. */
export const PARAMS: { [Method in LineMethod]: z.ZodType<Parameters<LineMethods[Method]>[0]> } = {
  start: z.object({ callId: z.uuid(), to: number }),
  end: call,
  answer: call,
  reject: call,
  hold: call,
  resume: call,
  mute: call.extend({ muted: z.boolean() }),
  captions: call.extend({ on: z.boolean() }),
  chat: message.extend({ text }),
  tone: message.extend({ digit: z.string().regex(/^[0-9*#]$/) }),
  typing: call.extend({ text: z.string().max(LINE_TEXT_LENGTH) }),
  language: call.extend({ tag: z.string().min(2).max(35) }),
  invite: call.extend({ to: number }),
  code: z.object({ code: z.string().regex(/^[0-9*#+]{2,40}$/) }),
  check: z.null(),
  steer: actionSchema,
};
