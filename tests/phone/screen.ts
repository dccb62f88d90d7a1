/** What stands on the phone's screen: the native views that React asked for, with their place. */
export interface ViewNode {
  view: string;
  props: Record<string, unknown>;
  children: ViewNode[];
  /** The same for all versions of a view. */
  family: ViewFamily;
}

export interface ViewFamily {
  tag: number;
  /** Null once the view is gone. */
  current: ViewNode | null;
  frame: Frame | null;
}

interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
  pageX: number;
  pageY: number;
}

const isHidden = ({ props }: ViewNode) =>
  props.display === "none" || props.importantForAccessibility === "no-hide-descendants";
const isLaidOut = ({ family: { frame } }: ViewNode) => frame !== null && frame.width > 0 && frame.height > 0;

export const textOf = (node: ViewNode): string =>
  node.view === "RCTRawText" ? String(node.props.text ?? "") : Array.from(node.children, textOf).join("");

/** The bar of tabs shows one of its screens, and a stack its uppermost, with what can be seen behind a sheet. */
function shownChildren({ view, props, children }: ViewNode): ViewNode[] {
  if (view === "RNSTabsHostAndroid")
    return children.filter((tab) => tab.props.screenKey === chosenTab(props));
  if (view !== "RNSScreenStack") return children;
  const isSheet = (screen: ViewNode) =>
    /formSheet|transparentModal/i.test(String(screen.props.stackPresentation));
  return children.slice(
    Math.max(
      0,
      children.findLastIndex((screen) => !isSheet(screen)),
    ),
  );
}

/** The shown children in reading order: the header first, and without what is only seen behind a sheet. */
export function readChildren(node: ViewNode): ViewNode[] {
  if (node.view === "RNSScreenStack") return node.children.slice(-1);
  const isHeader = ({ view }: ViewNode) => view === "RNSScreenStackHeaderConfig";
  const children = shownChildren(node);
  const headers = children.filter((child) => isHeader(child) && !child.props.hidden);
  return [...headers, ...children.filter((child) => !isHeader(child))];
}

export const chosenTab = ({ navStateRequest }: ViewNode["props"]) =>
  (navStateRequest as { selectedScreenKey: string }).selectedScreenKey;

/** Every view that is shown, from the bottom to the top. */
export function* viewsOf(nodes: Iterable<ViewNode>): Generator<ViewNode> {
  for (const node of nodes) {
    if (isHidden(node)) continue;
    yield node;
    yield* viewsOf(shownChildren(node));
  }
}

/** The topmost view of that test id, label, placeholder or text. */
export function findView(nodes: Iterable<ViewNode>, what: string): ViewNode | undefined {
  let found: ViewNode | undefined;
  for (const node of viewsOf(nodes)) {
    const { testID, accessibilityLabel, placeholder } = node.props;
    const names = [testID, accessibilityLabel, node.props["aria-label"], placeholder];
    if ((names.includes(what) || (node.view === "RCTText" && textOf(node) === what)) && isLaidOut(node))
      found = node;
  }
  return found;
}

export const centreOf = ({ frame }: ViewFamily) => ({
  x: frame ? frame.pageX + frame.width / 2 : 0,
  y: frame ? frame.pageY + frame.height / 2 : 0,
});

/** The app's shield against stray presses, if it takes touches at that place now. */
export const findShield = (nodes: Iterable<ViewNode>, { x, y }: { x: number; y: number }) =>
  [...viewsOf(nodes)].find(({ props, family: { frame } }) => {
    if (props.testID !== "stray-presses" || !frame) return false;
    const { pageX, pageY, width, height } = frame;
    return x >= pageX && x <= pageX + width && y >= pageY && y <= pageY + height;
  });

/** All texts, and what stands in the fields. */
export function textsOf(nodes: Iterable<ViewNode>): string[] {
  const texts: string[] = [];
  for (const node of viewsOf(nodes)) {
    if (node.view === "RCTText") texts.push(textOf(node));
    if (node.view === "AndroidTextInput" && node.props.text) texts.push(String(node.props.text));
  }
  return texts.filter((text) => text !== "");
}
