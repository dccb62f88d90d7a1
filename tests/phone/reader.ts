/** What a screen reader says of the played phone's screen: as Android's does with what React Native hands over. */
import { readChildren, textOf, type ViewFamily, type ViewNode } from "./screen";

interface Spoken extends Record<string, unknown> {
  accessible?: boolean;
  accessibilityLabel?: string;
  accessibilityState?: {
    busy?: boolean;
    checked?: boolean | "mixed";
    disabled?: boolean;
    selected?: boolean;
  };
  accessibilityValue?: { text?: string } | null;
  accessibilityLiveRegion?: "none" | "polite" | "assertive";
  accessibilityRole?: string;
  role?: string;
}
const propsOf = (node: ViewNode) => node.props as Spoken;

const isColor = (value: unknown) => typeof value !== "number" || value >>> 24 !== 0;
const isFilled = (value: unknown) => Boolean((value as unknown[] | null)?.length);
const isGiven = (value: unknown) => Boolean(value);
/** What makes React Native keep a view that would only arrange others (ViewShadowNode.cpp). */
const KEEPS_VIEW: Record<string, (value: unknown) => boolean> = {
  collapsable: (value) => value === false,
  pointerEvents: (value) => value === "none" || value === "box-only",
  opacity: (value) => value !== 1,
  overflow: (value) => value === "hidden" || value === "scroll",
  importantForAccessibility: (value) => value !== "auto",
  backgroundColor: isColor,
  shadowColor: isColor,
  transform: isFilled,
  boxShadow: isFilled,
  filter: isFilled,
  experimental_backgroundImage: isFilled,
  zIndex: () => true,
  ...Object.fromEntries(
    [
      ["accessible", "focusable", "nativeID", "testID", "elevation", "outlineWidth", "removeClippedSubviews"],
      ["accessibilityElementsHidden", "accessibilityViewIsModal", "screenReaderFocusable"],
      ["nativeBackgroundAndroid", "nativeForegroundAndroid"],
    ].flatMap((names) => names.map((name) => [name, isGiven])),
  ),
};
const isKept = ({ view, props }: ViewNode) =>
  view !== "RCTView" ||
  Object.entries(props).some(
    ([name, value]) =>
      value != null &&
      (KEEPS_VIEW[name]?.(value) ??
        /^border.*Width$|^on(Pointer|Click|Touch|Responder|StartShould|MoveShould)/.test(name)),
  );

const isField = ({ view }: ViewNode) => view === "AndroidTextInput";
const isText = ({ view }: ViewNode) => view === "RCTText";
/** Whether the reader stops at this view; it then reads all that is inside as one. */
const isStop = (node: ViewNode) => isField(node) || propsOf(node).accessible === true;
const isUnheard = ({ props, family: { frame } }: ViewNode) =>
  props.importantForAccessibility === "no-hide-descendants" ||
  props.display === "none" ||
  props.opacity === 0 ||
  frame?.width === 0 ||
  frame?.height === 0;

const roleOf = (node: ViewNode) => {
  const { role, accessibilityRole } = propsOf(node);
  const given = role ?? accessibilityRole;
  return isField(node) ? "field" : given === "header" ? "heading" : given;
};

/** Only the top of a stack is read, and of several windows the last. */
function windowOf(views: ViewNode[]): ViewNode[] {
  const windows: ViewNode[] = [];
  const find = (node: ViewNode) => {
    if (/ModalHostView$/.test(node.view)) windows.push(node);
    readChildren(node).forEach(find);
  };
  views.forEach(find);
  return windows.at(-1)?.children ?? views;
}

export function createReader() {
  /** A name is replaced by the next, but never taken back (BaseViewManager.java, updateViewContentDescription). */
  const names = new WeakMap<ViewFamily, string>();
  /** This state, too, stays until the opposite one is set (setViewState). */
  const disabled = new WeakMap<ViewFamily, boolean>();
  const regions = new WeakMap<ViewFamily, string>();
  const announced: string[] = [];

  function wordsOf(node: ViewNode): string {
    if (isUnheard(node)) return "";
    const { props, family } = node;
    const name = isKept(node) && names.get(family);
    if (isField(node)) return String(props.text || name || props.placeholder || "");
    if (name) return name;
    if (isText(node)) return textOf(node);
    const parts = readChildren(node).filter((part) => !isStop(part));
    return parts.map(wordsOf).filter(Boolean).join(", ");
  }

  function follow(node: ViewNode, isHeard = true): void {
    const { accessibilityLabel, accessibilityState, accessibilityValue, accessibilityLiveRegion } =
      propsOf(node);
    const name = [accessibilityLabel, accessibilityState?.busy && "busy", accessibilityValue?.text];
    if (name.some(Boolean)) names.set(node.family, name.filter(Boolean).join(", "));
    if (accessibilityState?.disabled != null) disabled.set(node.family, accessibilityState.disabled);
    const isSaid = isHeard && !isUnheard(node);
    const shown = readChildren(node);
    for (const part of node.children) follow(part, isSaid && shown.includes(part));
    if (!isSaid || !isKept(node) || !accessibilityLiveRegion || accessibilityLiveRegion === "none") return;
    const words = wordsOf(node);
    if (words && words !== regions.get(node.family)) announced.push(words);
    regions.set(node.family, words);
  }

  function* stopsOf(node: ViewNode): Generator<string> {
    if (isUnheard(node)) return;
    const { accessibilityState = {} } = propsOf(node);
    const words = wordsOf(node);
    const role = roleOf(node);
    const isSilent = node.props.importantForAccessibility === "no";
    const isNamed =
      !isSilent && isKept(node) && (names.has(node.family) || role === "heading" || role === "alert");
    if (isStop(node) || (words && (isText(node) || isNamed))) {
      const states = Object.entries({
        ...accessibilityState,
        disabled: disabled.get(node.family),
      }).flatMap(([state, value]) =>
        state === "checked" && value != null
          ? [value ? "on" : "off"]
          : value === true && state !== "busy"
            ? [state]
            : [],
      );
      yield [words || "(nothing)", role, ...states].filter(Boolean).join(", ");
    }
    if (isText(node)) return;
    for (const part of readChildren(node)) {
      // Inside a stop only what can be reached by itself is left to say.
      if (!isStop(node)) yield* stopsOf(part);
      else yield* stopsWithin(part);
    }
  }
  function* stopsWithin(node: ViewNode): Generator<string> {
    if (isStop(node)) yield* stopsOf(node);
    else if (!isUnheard(node)) for (const part of readChildren(node)) yield* stopsWithin(part);
  }

  return {
    /** To be told of each change of the screen. */
    follow(views: ViewNode[]) {
      for (const view of views) follow(view);
    },
    /** Everything on the screen, from the top to the bottom. */
    read: (views: ViewNode[]) => windowOf(views).flatMap((view) => [...stopsOf(view)]),
    announced,
  };
}
