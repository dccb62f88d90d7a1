import { once } from "node:events";
import { connect } from "node:net";
import { afterAll, beforeAll, expect, it } from "vitest";
import { wait } from "#/packages/core/wait";
import { Conversation } from "./line/conversation";
import { expectPrompt, startTestService, type TestService, upgradeRequest } from "./testing";

let service: TestService;
let token: string;

beforeAll(async () => {
  service = await startTestService();
  token = await service.signIn((await service.steer.newUser()).phoneNumber);
});
afterAll(() => service.close());

/** Long repetitions with an unexpected end, for which careless patterns take minutes. */
const hostileTexts = (length: number) =>
  [" ", ".", ",", "-", "a", "A", "1", "+", ":", "a.", "1 ", ", "].flatMap((unit) => {
    const run = unit.repeat(length / 2 / unit.length);
    return [`${run}apt${run}!`, `a@${run}${run}@`, `1${run}${run}1`, `${run}${run}1`];
  });

async function expectPromptAnswer(path: string, init: RequestInit = {}) {
  const start = performance.now();
  const headers = { Authorization: `Bearer ${token}`, Origin: service.address, ...init.headers };
  const answer = await fetch(service.address + path, { ...init, headers });
  await answer.arrayBuffer();
  expectPrompt(start, `${path} ${init.body}`.slice(0, 200));
}

const ADDRESS = {
  formatted_address: "1 Main Street",
  apt: "",
  city: "Boston",
  country: "US",
  zip_code: "02101",
  state: "MA",
  street_name: "Main Street",
  street_number: "1",
  latitude: 42,
  longitude: -71,
};

/** Each text in them is replaced by a hostile one in turn. */
const BODIES: [method: string, path: string, body: object][] = [
  ["POST", "/push-notifications/events", { event: "opened", provider: "x" }],
  ["POST", "/support/messages", { ticket: "x", text: "Hello" }],
  ["POST", "/api/auth/phone-number/send-otp", { phoneNumber: "+12125550111" }],
  ["POST", "/api/auth/phone-number/verify", { phoneNumber: "+12125550111", code: "0000" }],
  ["POST", "/api/auth/update-user", { name: "Robin" }],
  [
    "POST",
    "/api/v1/waitlist/users",
    { name: "A", email: "a@b.example", country_code: "US", phone_number: "" },
  ],
  ["POST", "/api/v1/analytics/batch", { batch: [{ name: "tap" }], sentAt: "" }],
  ["POST", "/api/v1/auth/migrate-provider", { device_token: "x", token_type: "fcm" }],
  ["PATCH", "/api/v1/users/me", { name: "Robin" }],
  ["PATCH", "/api/v1/users/me", { email: "a@b.example" }],
  ["PATCH", "/api/v1/users/me", { country_code: "US" }],
  ["PATCH", "/api/v1/settings", { text_to_speech: "en", personal_dictionary: ["x"] }],
  ["PUT", "/api/v1/user/address", ADDRESS],
  ["POST", "/api/v1/blocked-numbers", { blocked_numbers: ["+12125550111"] }],
  ["PATCH", "/api/v1/mobile-carriers/user", { carrier_display_name: "x", carrier_name: "x" }],
  ["PUT", "/api/v1/contacts", { contacts: [{ phone_number: "+12125550111", name: "Sam" }] }],
  ["DELETE", "/api/v1/calls/bulk", { call_sids: ["x"] }],
  ["POST", "/api/v1/compliance/consent", { form_id: "form-ip-cts", signature_name: "Robin" }],
  ["POST", "/api/v1/compliance/consent/send/email", { email: "a@b.example", form_id: "form-ip-cts" }],
  ["PUT", "/api/v1/devices", { device_uid: "x", name: "x", system: "x" }],
];

it.each(BODIES)("%s %s answers at once, whatever the texts in %j", async (method, path, body) => {
  const sent = JSON.stringify(body);
  for (const { index, 0: value } of sent.matchAll(/(?<=[:[])"[^"]*"/g))
    for (const text of hostileTexts(100_000))
      await expectPromptAnswer(path, {
        method,
        headers: { "Content-Type": "application/json" },
        body: sent.slice(0, index) + JSON.stringify(text) + sent.slice(index + value.length),
      });
});

it.each([
  "/maps/api/place/autocomplete/json?key=a&input=",
  "/maps/api/place/autocomplete/json?key=a&input=1&components=",
  "/maps/api/place/details/json?key=a&place_id=",
  "/maps/api/geocode/json?key=a&address=",
  "/maps/api/geocode/json?key=a&latlng=",
  "/api/v1/support/intercom?text=",
  "/api/v1/voicemails?next_page_token=",
  "/api/v1/calls/",
  "/recordings/",
  "/",
])("GET %s answers at once, whatever comes behind it", async (path) => {
  for (const text of hostileTexts(14_000))
    await expectPromptAnswer(path + encodeURIComponent(text).replaceAll("%20", "+").slice(0, 14_000));
});

it.each(["Accept", "Accept-Encoding", "Authorization", "Cookie", "Origin", "Range", "X-Forwarded-For"])(
  "answers at once, whatever stands in the header %s",
  async (name) => {
    for (const text of hostileTexts(14_000))
      for (const path of ["/api/auth/get-session", "/api/v1/users/me", "/recordings/recording-1.wav"])
        await expectPromptAnswer(path, { headers: { [name]: text } });
  },
);

it("answers at once, however much a request lists or nests", async () => {
  const post = (method: string, path: string, body: string) =>
    expectPromptAnswer(path, { method, headers: { "Content-Type": "application/json" }, body });
  const numbers = Array.from({ length: 60_000 }, (_, index) => `+1212${1_000_000 + index}`);
  const contacts = numbers.slice(0, 10_000).map((phone_number) => ({ phone_number }));
  await post("DELETE", "/api/v1/calls/bulk", JSON.stringify({ call_sids: numbers }));
  await post("POST", "/api/v1/blocked-numbers", JSON.stringify({ blocked_numbers: numbers }));
  await post("PUT", "/api/v1/contacts", JSON.stringify({ contacts }));
  await expectPromptAnswer("/api/v1/contacts/app-users");
  for (const open of ["[", '{"a":'])
    for (const path of ["/api/v1/analytics/batch", "/push-notifications/events"])
      await post("POST", path, open.repeat(1_000_000 / open.length));
});

it("answers at once while phones send without end", async () => {
  const phones = Array.from({ length: 30 }, () =>
    connect(Number(new URL(service.address).port), "localhost"),
  );
  // Half a million WebSocket messages of one digit each.
  const frames = Buffer.alloc(7 * 500_000, Buffer.from([0x81, 0x81, 0, 0, 0, 0, 0x31]));
  for (const phone of phones) {
    phone.on("error", () => {}).write(upgradeRequest("/ws", token));
    await once(phone, "data");
  }
  for (const phone of phones) phone.write(frames);
  for (let look = 0; look < 20; look++) await expectPromptAnswer("/api/v1/health");
  for (const phone of phones) phone.destroy();
});

it("lets calls go on while somebody asks for much at a time", async () => {
  const blocked_numbers = Array.from({ length: 10_000 }, (_, index) => `+1212${1_000_000 + index}`);
  const body = JSON.stringify({ blocked_numbers });
  const head = [
    "POST /api/v1/blocked-numbers HTTP/1.1",
    "Host: localhost",
    `Authorization: Bearer ${token}`,
    `Content-Length: ${body.length}`,
    "\r\n",
  ].join("\r\n");
  const sockets = Array.from({ length: 50 }, () =>
    connect(Number(new URL(service.address).port), "localhost"),
  );
  for (const socket of sockets) socket.write(head + body.slice(0, -1));
  await wait(500);
  // All of them are complete in the same moment.
  for (const socket of sockets) socket.write(body.slice(-1));
  let answered = 0;
  for (const socket of sockets) socket.once("data", () => answered++);
  let turns = 0;
  for (; answered < sockets.length; turns++) await wait(1);
  expect(turns).toBeGreaterThan(5);
  for (const socket of sockets) socket.destroy();
});

it("lets nobody on the phone be kept waiting by what another user types", () => {
  for (const text of hostileTexts(30_000)) {
    const talk = new Conversation({ kind: "company", name: "A", language: "en", hours: "", website: "" });
    const start = performance.now();
    for (const said of ["An appointment, please.", "Monday", text]) talk.reply([said]);
    expectPrompt(start, JSON.stringify(text.slice(0, 20)));
  }
});
