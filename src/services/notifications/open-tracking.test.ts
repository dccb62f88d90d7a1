/*
 * Calls the tracking function with made-up responses and inspects the request body that reaches a
 * stubbed fetch.
 */
import { expect, it, vi } from "vitest";
import { trackNotificationOpened } from "./open-tracking";

const send = vi.fn(async (_url: string, _init: RequestInit) => new Response());
vi.stubGlobal("fetch", send);

/**
 * Puts data in the notification's content and remoteData where the push service's message would
 * carry it. The spy is cleared first, so undefined means that this very call sent nothing.
 */
function track(data: unknown, remoteData?: unknown) {
  send.mockClear();
  const trigger = { type: "push", remoteMessage: { data: remoteData } };
  trackNotificationOpened({ notification: { request: { identifier: "1", content: { data }, trigger } } });
  const body = send.mock.lastCall?.[1].body;
  return body ? JSON.parse(String(body)) : undefined;
}

it("tells the sender's own facts of the delivery, wherever they stand", () => {
  expect(track({ action: "general" }, { "CIO-Delivery-ID": "d", "CIO-Delivery-Token": "t" })).toMatchObject({
    provider: "customerio",
    metadata: { requestId: "1", source: "app_open", type: "general", platform: "android" },
    providerData: { deliveryId: "d", deliveryToken: "t" },
  });
  // A delivery id without its token does not count as that sender's, and a numeric icm_cid isn't
  // text, so the provider falls back to the backend.
  const partial = track({ "CIO-Delivery-ID": "d", icm_cid: 7 });
  expect(partial).toMatchObject({ provider: "quendo-backend" });
  expect(partial).not.toHaveProperty("providerData");
  expect(partial.metadata).not.toHaveProperty("type");
});

// A call's push is known either by its type or by a token and a room together, here nested under
// custom.
it.each([[{ notification_type: "incoming-call" }], [{ custom: { access_token: "t", room_id: "r" } }]])(
  "tells nothing of a call's own push %j",
  (data) => expect(track(data)).toBeUndefined(),
);
