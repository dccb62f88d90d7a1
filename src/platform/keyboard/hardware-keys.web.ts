/** The groups whose members the arrow keys walk through, as screen readers tell their users. */
const GROUPS = { menuitem: "menu", radio: "radiogroup", tab: "tablist" } as const;
const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

const PRESSED_BY_SPACE = new Set(["checkbox", "menuitem", "radio", "switch", "tab"]);

function walk(from: HTMLElement, role: keyof typeof GROUPS, step: number): boolean {
  const group = from.closest(`[role="${GROUPS[role]}"]`);
  if (!group) return false;
  const members = [...group.querySelectorAll<HTMLElement>(`[role="${role}"]:not([aria-disabled="true"])`)];
  members.at((members.indexOf(from) + step) % members.length)?.focus();
  return true;
}

/** The toolkit leaves all keys but Enter to real buttons. */
function onKeyDown(event: KeyboardEvent) {
  const { target: control, key } = event;
  if (event.defaultPrevented || !(control instanceof HTMLElement)) return;
  const role = control.getAttribute("role") ?? "";
  const step = STEPS[key];
  if (key === " " && PRESSED_BY_SPACE.has(role)) control.click();
  else if (!step || !(role in GROUPS) || !walk(control, role as keyof typeof GROUPS, step)) return;
  // The page would scroll as well.
  event.preventDefault();
}

globalThis.document?.addEventListener("keydown", onKeyDown);
