/** The groups whose members the arrow keys walk through, as screen readers tell their users. */
const GROUPS = { menuitem: "menu", radio: "radiogroup", tab: "tablist" } as const;
const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

const PRESSED_BY_SPACE = new Set(["checkbox", "menuitem", "radio", "switch", "tab"]);

function walk(from: HTMLElement, role: keyof typeof GROUPS, step: number): boolean {
  const group = from.closest(`[role="${GROUPS[role]}"]`);
  if (!group) return false;
  const members = [...group.querySelectorAll<HTMLElement>(`[role="${role}"]:not([aria-disabled="true"])`)];
  // A menu that has just opened has the focus itself.
  const place = from === group && step < 0 ? 0 : members.indexOf(from);
  const next = members.at((place + step) % members.length);
  next?.focus();
  // Leaving the chosen member chooses the next one. From any other, only the focus moves: a click might do more.
  if (from.ariaChecked === "true") next?.click();
  return true;
}

/** In a browser, React Native's controls react to no key but Enter, unless they are real buttons. */
function onKeyDown(event: KeyboardEvent) {
  const { target: control, key } = event;
  if (event.defaultPrevented || !(control instanceof HTMLElement)) return;
  const ownRole = control.getAttribute("role") ?? "";
  const role = ownRole === "menu" ? "menuitem" : ownRole;
  const step = STEPS[key];
  if (key === " " && PRESSED_BY_SPACE.has(ownRole)) control.click();
  else if (!step || !(role in GROUPS) || !walk(control, role as keyof typeof GROUPS, step)) return;
  // The page would scroll as well.
  event.preventDefault();
}

globalThis.document?.addEventListener("keydown", onKeyDown);
