/*
 * Reads the phone's SIM facts from MavuMobileCarrierModule and shows them as one card for the
 * default SIM and one per subscription. The first read happens when the tab mounts, and later ones
 * when Refresh is pressed. Both go through readFacts, which replaces the default SIM and the
 * subscription list together, so the cards on screen come from the same read.
 */
import { useState } from "react";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { type DeviceCarrierInfo, MavuMobileCarrierModule } from "#/src/platform/carrier";
import { DebugPage, DebugRow, DebugSection, yesOrNo } from "../kit";

interface SimFacts {
  defaultSim: Partial<DeviceCarrierInfo>;
  subscriptions: readonly DeviceCarrierInfo[];
}

/** A phone that refuses an answer leaves its facts empty. */
function readOr<Value>(read: () => Value, fallback: Value): Value {
  try {
    return read();
  } catch {
    return fallback;
  }
}

/**
 * The two reads are guarded separately, so if getAllSubscriptions throws, the default SIM's facts
 * are still shown beside an empty list.
 */
const readFacts = (): SimFacts => ({
  defaultSim: readOr<Partial<DeviceCarrierInfo>>(() => MavuMobileCarrierModule.getCarrierInfo(), {}),
  subscriptions: readOr(() => MavuMobileCarrierModule.getAllSubscriptions(), []),
});

/**
 * A missing value is printed as the word "null" in the weak colour. An empty string is falsy too,
 * so it gets the weak colour but prints as nothing.
 */
const Fact = ({ label, value }: { label: string; value?: string | null }) => (
  <DebugRow
    label={label}
    value={String(value ?? null)}
    valueClassName={value ? undefined : "text-neutral-weak"}
  />
);

const CarrierCard = ({ title, sim }: { title: string; sim: Partial<DeviceCarrierInfo> }) => (
  <DebugSection title={title}>
    <Fact label="Carrier Name" value={sim.carrierName} />
    <Fact label="MCC" value={sim.mobileCountryCode} />
    <Fact label="MNC" value={sim.mobileNetworkCode} />
    <Fact label="ISO Country" value={sim.isoCountryCode} />
    <Fact label="Phone Type" value={sim.phoneType} />
    <Fact label="SIM State" value={sim.simState} />
    {sim.slotIndex == null ? null : <Fact label="Slot Index" value={String(sim.slotIndex)} />}
    {sim.isEmbedded == null ? null : <Fact label="eSIM" value={yesOrNo(sim.isEmbedded)} />}
  </DebugSection>
);

export function DebugCarrierTab() {
  const [{ defaultSim, subscriptions }, setFacts] = useState(readFacts);
  return (
    <DebugPage>
      <CarrierCard title="Default SIM" sim={defaultSim} />
      {subscriptions.length > 0 ? (
        <DebugSection title={`All Subscriptions (${subscriptions.length})`} />
      ) : (
        <Text variant="caption1Normal" className="text-neutral-weak">
          No subscriptions — READ_PHONE_STATE may not be granted
        </Text>
      )}
      {subscriptions.map((sim, place) => {
        // An unembedded SIM with no slot index in second place becomes "SIM 1", since place counts
        // from 0. Two eSIMs share the title "eSIM", so the key adds the slot or place to tell them
        // apart.
        const title = sim.isEmbedded ? "eSIM" : `SIM ${sim.slotIndex ?? place}`;
        return <CarrierCard key={`${title} ${sim.slotIndex ?? place}`} title={title} sim={sim} />;
      })}
      <Button
        aria-label="Refresh carrier info"
        accessibilityHint="Reads carrier info from the native module again"
        onPress={() => setFacts(readFacts())}
      >
        <Text variant="body2High">Refresh</Text>
      </Button>
    </DebugPage>
  );
}
