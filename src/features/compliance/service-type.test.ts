import { expect, it } from "vitest";
import { getStepAddress } from "./navigation";
import {
  getChangeServiceTargetForm,
  getCommunicationPreferenceForTarget,
  getServiceTypeLabels,
  isChangeServiceTypeTargetForm,
  isTargetConsentSigned,
} from "./service-type";

it("pairs speaking with IP CTS and everything else with IP Relay", () => {
  expect(["speaking", "typing", undefined].map(getChangeServiceTargetForm)).toEqual([
    "IP CTS",
    "IP Relay",
    "IP Relay",
  ]);
  expect(
    ["IP CTS", "IP Relay", "IP Relay Porting Request", undefined].map(getCommunicationPreferenceForTarget),
  ).toEqual(["speaking", "typing", "typing", "typing"]);
  expect(getServiceTypeLabels("IP CTS")).toEqual({ currentService: "IP Relay", targetService: "IP CTS" });
  expect(getServiceTypeLabels()).toEqual({ currentService: "IP CTS", targetService: "IP Relay" });
});

it.each([
  ["IP CTS", true],
  ["IP Relay", true],
  ["IP Relay Porting Request", false],
  ["Non Chargeable", false],
  ["ip_cts", false],
  ["", false],
  [["IP CTS"], false],
])("takes %j for a target: %s", (value, isTarget) => {
  expect(isChangeServiceTypeTargetForm(value)).toBe(isTarget);
});

it("counts a form as signed only by its own signature", () => {
  const signatures = { "IP CTS": { signed: true, signDate: new Date() } } as const;
  expect(isTargetConsentSigned(signatures, "IP CTS")).toBe(true);
  expect(isTargetConsentSigned(signatures, "IP Relay")).toBe(false);
  expect(isTargetConsentSigned(signatures)).toBe(false);
  expect(isTargetConsentSigned(undefined, "IP CTS")).toBe(false);
});

it.each([
  [undefined, "/compliance/sign-content"],
  [{ targetForm: "", source: "" }, "/compliance/sign-content"],
  [
    { source: "before-call", targetForm: "IP Relay" },
    "/compliance/sign-content?targetForm=IP%20Relay&source=before-call",
  ],
])("writes a step with %j as an address", (params, address) => {
  expect(getStepAddress("sign-content", params)).toBe(address);
});
