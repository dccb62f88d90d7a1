import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { afterAll, beforeAll, expect, it, vi } from "vitest";
import { WebSocket } from "ws";
import { wait } from "#/packages/core/wait";
import type { RecentCallGroup } from "#/src/api/types";
import { addNotificationReceivedListener, type ReceivedNotification } from "#/src/platform/notifications";
import type { MavuRtc, SentMessage } from "#/src/platform/rtc/contract";
import type { LineHello } from "#/src/platform/rtc/line-protocol";
import { setServiceTokenSource } from "#/src/platform/rtc/service-token";
import { SEED } from "../seed";
import { startTestService, type TestService } from "../testing";

let service: TestService;
let token: string;
let rtc: MavuRtc;
const states: string[] = [];

beforeAll(async () => {
  service = await startTestService();
  token = await service.signIn(SEED.user.phoneNumber);
  vi.stubGlobal("WebSocket", WebSocket);
  // A ringing call vibrates, and looks for `window.navigator` to do so.
  vi.stubGlobal("window", { navigator: {} });
  vi.stubEnv("EXPO_PUBLIC_API_URL", service.address);
  rtc = (await import("#/src/platform/rtc")).MavuRtc;
  rtc.onCallStateChanged((callId, state) => states.push(`${rtc.getCall(callId)?.otherSideNumber} ${state}`));
});
afterAll(async () => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  await service.close();
});

const startCall = (to: string) => rtc.startCall(token, to, { type: "relay", origin: "in-app" });

it("refuses a token that isn't valid, and says why", async () => {
  const failed = vi.fn();
  rtc.onCallSetupFailed(failed);
  setServiceTokenSource(async () => "forged");
  expect(await startCall("+19175550142")).toMatchObject({
    callId: "",
    error: "authentication-failed",
  });
  expect(failed).toHaveBeenCalledExactlyOnceWith("authentication-failed");
  setServiceTokenSource(async () => token);
});

it("holds a call that the user's history then knows by the same id", async () => {
  const heard = vi.fn();
  rtc.onTranscriptionReceived(heard);
  await service.steer.suggestService("ip_relay");
  const { callId, error } = await startCall("+19175550142");
  expect(error).toBe("none");
  // The app asks for the record when the user hangs up, which may be before the service knows that the call is over.
  expect((await service.api(token, "GET", `/calls/${callId}`)).body).toMatchObject({
    usage_service_type_mismatch: "ip_relay",
  });
  await __phone.line.speed(50);
  await vi.waitFor(() => expect(heard).toHaveBeenCalled());
  await rtc.setCaptionsState(callId, "off");
  expect(rtc.getCaptionsState(callId)).toBe("off");
  await rtc.endCall(callId);
  expect(states).toEqual(
    ["initiating", "ringing", "connecting", "connected", "ended"].map((each) => `+19175550142 ${each}`),
  );

  const { body } = await service.api<RecentCallGroup[]>(token, "GET", "/calls/recent");
  expect(body[0]).toMatchObject({
    phone_number: "+19175550142",
    calls: [{ call_sid: callId, direction: "outbound-api" }],
  });
  rtc.clearCall(callId);
  expect(rtc.getCalls()).toEqual([]);
});

it("ends a call in set-up that has no id yet, and comes back after a lost connection", async () => {
  await __phone.line.speed(0.1);
  const { callId } = await startCall("+13125550107");
  await vi.waitFor(() => expect(rtc.getCall(callId)?.state).toBe("initiating"));
  const back = vi.fn();
  rtc.onCallReconnected(back);
  __phone.line.drop(10);
  await vi.waitFor(() => expect(back).toHaveBeenCalledWith(callId));
  expect(await rtc.endCall("")).toMatchObject({ callId, endReason: "user" });
});

it("hears and says everything once and in order, however often the line breaks", async () => {
  await __phone.line.speed(100);
  const { callId } = await startCall("+19175550142");
  await vi.waitFor(() => expect(rtc.getCall(callId)?.state).toBe("connected"));
  await __phone.line.quiet();
  const said: string[] = [];
  rtc.onMessageStatusChanged(({ status, messageId }) => status === "completed" && said.push(messageId));
  const back = vi.fn();
  rtc.onCallReconnected(back);
  const sent: Promise<SentMessage>[] = [];
  for (let turn = 1; turn <= 10; turn += 1) {
    sent.push(rtc.sendChatMessage(callId, "Its receipt is lost"));
    await wait(turn % 3);
    __phone.line.drop(0);
    sent.push(rtc.sendChatMessage(callId, "Sent while the line is away"));
    await vi.waitFor(() => expect(back).toHaveBeenCalledTimes(turn), { interval: 1 });
  }
  const ids = (await Promise.all(sent)).map(({ messageId }) => messageId);
  await vi.waitFor(() => expect(said).toEqual(ids), 5000);
  await rtc.endCall(callId);
});

it("ends a call that the service has forgotten", async () => {
  await __phone.line.speed(10);
  const { callId } = await startCall("+13125550107");
  await vi.waitFor(() => expect(rtc.getCall(callId)?.state).toBe("connected"));
  // The phone is disconnected while the service restarts, so the service can't tell it that the call is over.
  __phone.line.drop(500);
  await service.restart();
  await vi.waitFor(
    () => expect(rtc.getCall(callId)).toMatchObject({ state: "ended", endReason: "network" }),
    5000,
  );
});

it("counts a caller who gave up as missed, and one whom the user declined as not", async () => {
  await __phone.line.speed(1);
  rtc.setCallsEnabled(true);
  await __phone.line.callIn("+13125550107");
  await __phone.line.hangUp();
  await __phone.line.callIn("+14165550188");
  await __phone.line.decline();
  rtc.setCallsEnabled(false);
  const { body } = await service.api<RecentCallGroup[]>(token, "GET", "/calls/recent");
  expect(body.slice(0, 2).map(({ calls }) => calls[0]?.missed_call)).toEqual([false, true]);
});

it("tells the history which calls were for help, and no other short number", async () => {
  for (const to of ["611", "911"]) {
    const { callId } = await startCall(to);
    await rtc.endCall(callId);
  }
  const { body } = await service.api<RecentCallGroup[]>(token, "GET", "/calls/recent");
  const tagOf = (number: string) => body.find(({ phone_number }) => phone_number === number)?.phone_tag;
  expect([tagOf("611"), tagOf("911")]).toEqual([undefined, "EMERGENCY"]);
});

it("takes a message where the phone takes no call, and tells the phone", async () => {
  const received: ReceivedNotification[] = [];
  addNotificationReceivedListener((notification) => received.push(notification));
  await __phone.line.speed(100);
  await __phone.line.callIn("+19175550142");

  const arrived = () => received.map(({ request }) => request.content.data as { deepLink: string });
  await vi.waitFor(() => expect(arrived()).toMatchObject([{ type: "voicemail", number: "+19175550142" }]));
  const id = arrived()[0]?.deepLink.split("/").at(-1);
  const { body: voicemail } = await service.api(token, "GET", `/voicemails/${id}`);
  expect(voicemail).toMatchObject({ read: false, from: "+19175550142" });
  const { body } = await service.api(token, "GET", `/voicemails/recording/${voicemail.recording_id}`);
  const recording = await (await fetch(String(body.recording_url))).arrayBuffer();
  expect(recording.byteLength).toBeGreaterThan(11_000 * Number(voicemail.duration));
});

it("keeps callers away whom the user blocks, and spam where the user wants that", async () => {
  const spammer = "+18335550163";
  const refused = (from: string) => expect(__phone.line.callIn(from)).rejects.toThrow("blocks this number");
  await refused(spammer);
  await service.api(token, "DELETE", "/blocked-numbers", { blocked_numbers: [spammer] });
  await service.api(token, "PATCH", "/settings", { block_spam_calls: true });
  await refused(spammer);
  await service.api(token, "PATCH", "/settings", { block_spam_calls: false });
  await __phone.line.callIn(spammer);
});

it("ends the calls of a user whose session is over", async () => {
  const { callId } = await startCall("+13125550107");
  await vi.waitFor(() => expect(rtc.getCall(callId)?.state).toBe("initiating"));
  setServiceTokenSource(null);
  expect(rtc.getCall(callId)).toMatchObject({ state: "ended", endReason: "network" });
});

it("frees whoever was on a line that its phone has given up for another", async () => {
  const openLine = async (hello: Omit<LineHello, "heard">) => {
    const socket = new WebSocket(`${service.address.replace("http", "ws")}/line`, [`Bearer_${token}`]);
    const heard: string[] = [];
    socket.on("message", (data) => heard.push(String(data)));
    await once(socket, "open");
    socket.send(JSON.stringify({ ...hello, heard: 0 }));
    return { socket, heard };
  };
  const former = await openLine({ line: "one" });
  const call = { callId: randomUUID(), to: "+13125550107" };
  former.socket.send(JSON.stringify({ id: 1, method: "start", params: call }));
  await vi.waitFor(() => expect(former.heard.join()).toContain('"state":"initiating"'));
  await openLine({ line: "two", former: "one" });
  await vi.waitFor(() => expect(former.heard.join()).toContain('"state":"ended","endReason":"network"'));
});
