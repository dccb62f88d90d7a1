import type { DebugTabConfig } from "../sheet/tab-registry";
import { DebugA11yTab } from "./a11y-tab";
import { DebugCallForwardingTab } from "./call-forwarding-tab";
import { DebugCarrierTab } from "./carrier-tab";
import { DebugFeaturesTab } from "./features-tab";
import { DebugFlagsTab } from "./flags-tab";
import { DebugGeneralTab } from "./general-tab";
import { DebugObservabilityTab } from "./observability-tab";
import { DebugOnboardingTab } from "./onboarding-tab";
import { DebugRtcTab } from "./rtc-tab";
import { DebugTranscriptsTab } from "./transcripts-tab";

/** In the order of the tab bar. */
export const DEBUG_TABS: readonly DebugTabConfig[] = [
  { id: "general", label: "General", component: DebugGeneralTab },
  { id: "features", label: "Features", component: DebugFeaturesTab },
  { id: "flags", label: "Flags", component: DebugFlagsTab },
  { id: "a11y", label: "A11y", component: DebugA11yTab },
  { id: "carrier", label: "Carrier", component: DebugCarrierTab },
  { id: "call-forwarding", label: "Call Forwarding", component: DebugCallForwardingTab },
  { id: "rtc", label: "RTC", component: DebugRtcTab },
  { id: "observability", label: "Observability", component: DebugObservabilityTab },
  { id: "onboarding", label: "Onboarding", component: DebugOnboardingTab },
  { id: "transcripts", label: "Transcripts", component: DebugTranscriptsTab },
];
