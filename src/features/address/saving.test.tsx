// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { expect, it } from "vitest";
import { getAddressQueryKey, getUserQueryKey } from "#/src/api/options";
import { createTestBackend, refusal } from "#/src/api/testing";
import type { UserAddress } from "#/src/api/types";
import { formatEmergencyAddress } from "./format-emergency-address";
import { toEmergencyAddressBody, useUpdateEmergencyAddress, useUpdateUserLocation } from "./saving";

/**
 * The apartment is padded with spaces on purpose, so that the tests also show it being trimmed to
 * "4B".
 */
const BODY = toEmergencyAddressBody(
  {
    formatted: "12 Main St, Springfield, IL 62701, USA",
    streetNumber: "12",
    streetName: "Main St",
    city: "Springfield",
    state: "IL",
    zip: "62701",
    country: "US",
    latitude: 39.8,
    longitude: -89.6,
  },
  " 4B ",
);
const OLD = { formatted_address: "Old", house_number: "1", latitude: 1, longitude: 2 };
/**
 * The stored form of the same address: region is dropped and street_number becomes house_number.
 * It is derived from the body, so that both stay in step when a field is added.
 */
const { region: _region, street_number: house_number, ...fields } = BODY;
const SAVED = { ...fields, house_number };

/**
 * Fills both cache entries before the hooks render, because the optimistic update changes a stored
 * address. The results of cached and isStale are pairs in the order address, user.
 */
function open(answers: Parameters<typeof createTestBackend>[0]) {
  const backend = createTestBackend(answers);
  const { client, queryClient, wrapper } = backend;
  const addressKey = getAddressQueryKey({ client });
  const userKey = getUserQueryKey({ client });
  queryClient.setQueryData(addressKey, OLD);
  queryClient.setQueryData(userKey, { id: "u", address: OLD });
  const { result } = renderHook(
    () => ({ address: useUpdateEmergencyAddress(), location: useUpdateUserLocation() }),
    { wrapper },
  );
  const cached = () => [addressKey, userKey].map((key) => queryClient.getQueryData(key));
  const isStale = () => [addressKey, userKey].map((key) => queryClient.getQueryState(key)?.isInvalidated);
  return { ...backend, result, cached, isStale };
}

it("shows a new address wherever it is read, and has it confirmed", async () => {
  const { result, cached, isStale, sent } = open({ "PUT /user/address": {} });
  await act(() => result.current.address.mutateAsync({ body: BODY }));
  // The request keeps the names of the body, with street_number and an empty region, while the
  // cache below holds the stored form.
  expect(sent[0]?.body).toEqual({ ...BODY, apt: "4B", region: "", street_number: "12" });
  expect(cached()).toEqual([SAVED, { id: "u", address: SAVED }]);
  // The cached values are only what the app expects the server to hold, so both entries have to be
  // marked for another read.
  expect(isStale()).toEqual([true, true]);
});

it("keeps the old address when the new one is refused", async () => {
  const { result, cached } = open({ "PUT /user/address": () => refusal(400) });
  await act(() => expect(result.current.address.mutateAsync({ body: BODY })).rejects.toThrow());
  // The address entry was changed ahead of the answer and is rolled back. The user entry is
  // written on success alone, so it was never touched.
  expect(cached()).toEqual([OLD, { id: "u", address: OLD }]);
});

it("reads the address anew only after the last of several changes", async () => {
  // Collects the resolver of each request, so that the test decides when and in which order the
  // answers arrive.
  const answers: ((body: object) => void)[] = [];
  const { result, isStale } = open({
    "PUT /user/address": () => new Promise((resolve) => answers.push(resolve)),
  });
  const saves = [1, 2].map(() => result.current.address.mutateAsync({ body: BODY }));
  // Both requests have to be under way before the first is answered; otherwise the first could
  // count as the last one pending and mark the entries stale at once.
  await act(() => expect.poll(() => answers.length).toBe(2));
  answers[0]?.({});
  await act(() => saves[0]);
  // One change is still pending here. Reading again now could bring back an address that the
  // second change is about to replace.
  expect(isStale()).toEqual([false, false]);
  answers[1]?.({});
  await act(() => saves[1]);
  expect(isStale()).toEqual([true, true]);
});

it("lays the place of a call over the stored address", async () => {
  const { result, cached } = open({ "PATCH /users/location": {} });
  await act(() => result.current.location.mutateAsync({ body: { latitude: 5, longitude: 6 } }));
  // Only the coordinates change; the text and the house number of the stored address stay,
  // although they may describe another place.
  expect(cached()[0]).toEqual({ ...OLD, latitude: 5, longitude: 6 });
});

// A bare "4B" gets "Apt" in front, while "unit  7" and "#12" keep their own marking and lose just
// the doubled space. The address is put together from its parts where there are any, which is why
// the first row lacks the "USA" of its formatted text; with no parts, the formatted text is used
// as it is.
it.each<[Partial<UserAddress>, Parameters<typeof formatEmergencyAddress>[1], string]>([
  [SAVED, undefined, "12 Main St, Apt 4B, Springfield, IL 62701"],
  [SAVED, { includeApt: false, separator: "\n" }, "12 Main St\nSpringfield, IL 62701"],
  [SAVED, { includeApt: false, includeCountry: true }, "12 Main St, Springfield, IL 62701, US"],
  [{ formatted_address: "", city: "Rome", apt: "unit  7" }, undefined, "unit 7, Rome"],
  [{ formatted_address: "", apt: "#12" }, undefined, "#12"],
  [{ formatted_address: "", apt: "Apt.5" }, undefined, "Apt Apt.5"],
  [{ formatted_address: "Somewhere" }, undefined, "Somewhere"],
])("writes out %j", (address, options, text) => {
  expect(formatEmergencyAddress(address as UserAddress, options)).toBe(text);
});
