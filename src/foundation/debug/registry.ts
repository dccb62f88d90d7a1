import { createListeners } from "#/src/platform/subscription";

type DebugValues = Readonly<Record<string, unknown>>;

export interface DebugControl {
  key: string;
  label: string;
  type: "toggle" | "picker" | "text" | "slider";
  /** The choices of a picker. */
  options?: readonly string[];
  /** The range of a slider. */
  min?: number;
  max?: number;
  step?: number;
  defaultValue?: unknown;
  /** Without it the control is always there. Both are given what is stored for the panel, without defaults. */
  visibleWhen?: (values: DebugValues) => boolean;
  /** What one change writes, where it is more than the control's own key. */
  getValueChange?: (value: unknown, values: DebugValues) => DebugValues | undefined;
}

export interface DebugPanel {
  id: string;
  label: string;
  controls: readonly DebugControl[];
  presets?: readonly { label: string; values: Record<string, unknown> }[];
  actions?: readonly { label: string; onPress: () => unknown }[];
}

export interface DebugFlag {
  id: string;
  label: string;
  description: string;
  defaultValue: boolean;
}

let debuggerEnabled = false;
let panels: readonly DebugPanel[] = [];
let flags: readonly DebugFlag[] = [];
const registrations = createListeners();

export function configureDebugger(enabled: boolean): void {
  debuggerEnabled = enabled;
}

export const isDebuggerEnabled = () => debuggerEnabled;

/** The first panel of an id stays; a second registration is ignored. */
export function registerDebugPanel(panel: DebugPanel): void {
  if (panels.some(({ id }) => id === panel.id)) return;
  panels = [...panels, panel];
  registrations.emit();
}

export function registerFeatureFlag(flag: DebugFlag): void {
  if (flags.some(({ id }) => id === flag.id)) return;
  flags = [...flags, flag];
  registrations.emit();
}

/** A registration replaces the list, so its identity tells whether anything was added. */
export const getPanels = () => panels;
export const getFlags = () => flags;

export const subscribe = (listener: () => void): (() => void) => registrations.add(listener).remove;
