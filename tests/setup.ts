import { i18n } from "@lingui/core";
import { beforeEach } from "vitest";

i18n.loadAndActivate({ locale: "en", messages: {} });

// Persisted stores write to the browser's storage where there is one; no test sees another's.
beforeEach(() => globalThis.localStorage?.clear());
