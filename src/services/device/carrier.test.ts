// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { MavuMobileCarrierModule } from "#/src/platform/carrier";
import { createListeners } from "#/src/platform/subscription";
import { useCarrierRefresh } from "./carrier";

it("tells the backend of the SIM as soon as a slow phone has read it, and of another one later", async () => {
  // Giving the module an onReading function puts the hook on its subscription path, so readings
  // arrive when the test emits them.
  const readings = createListeners();
  MavuMobileCarrierModule.onReading = readings.add;
  const { wrapper, sent } = createTestBackend({
    "GET /users/me": { id: "ann" },
    "PATCH /mobile-carriers/device": {},
  });
  const reported = () =>
    sent
      .filter(({ line }) => line.startsWith("PATCH"))
      .map(({ body }) => (body as { carrier_display_name: string }).carrier_display_name);
  renderHook(() => useCarrierRefresh({ syncEnabled: true }), { wrapper });
  // The one request so far is the fetch of the user; without a reading there is nothing to patch.
  await vi.waitFor(() => expect(sent).toHaveLength(1));
  expect(reported()).toEqual([]);
  // Emits again on each attempt, since a reading that comes before the user's id is not reported.
  // Repeats after the first report carry the same key and add no second PATCH.
  await vi.waitFor(() => {
    readings.emit();
    expect(reported()).toEqual(["Home Mobile"]);
  });

  const sim = MavuMobileCarrierModule.getCarrierInfo();
  // A changed name alone is enough to make a new key.
  vi.spyOn(MavuMobileCarrierModule, "getCarrierInfo").mockReturnValue({ ...sim, carrierName: "Away" });
  readings.emit();
  await vi.waitFor(() => expect(reported()).toEqual(["Home Mobile", "Away"]));
});
