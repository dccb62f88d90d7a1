import Yoga, {
  Align,
  Direction,
  Display,
  Edge,
  FlexDirection,
  Gutter,
  Justify,
  MeasureMode,
  type Node,
  Overflow,
  PositionType,
  Wrap,
} from "yoga-layout";
import { textOf, type ViewNode } from "./screen";

const EDGES = Object.entries({
  "": Edge.All,
  Horizontal: Edge.Horizontal,
  Inline: Edge.Horizontal,
  Vertical: Edge.Vertical,
  Block: Edge.Vertical,
  Top: Edge.Top,
  BlockStart: Edge.Top,
  Bottom: Edge.Bottom,
  BlockEnd: Edge.Bottom,
  Left: Edge.Left,
  Right: Edge.Right,
  Start: Edge.Start,
  InlineStart: Edge.Start,
  End: Edge.End,
  InlineEnd: Edge.End,
});
const ALIGN: Record<string, Align> = {
  auto: Align.Auto,
  "flex-start": Align.FlexStart,
  center: Align.Center,
  "flex-end": Align.FlexEnd,
  stretch: Align.Stretch,
  baseline: Align.Baseline,
  "space-between": Align.SpaceBetween,
  "space-around": Align.SpaceAround,
  "space-evenly": Align.SpaceEvenly,
};
const JUSTIFY: Record<string, Justify> = {
  "flex-start": Justify.FlexStart,
  center: Justify.Center,
  "flex-end": Justify.FlexEnd,
  "space-between": Justify.SpaceBetween,
  "space-around": Justify.SpaceAround,
  "space-evenly": Justify.SpaceEvenly,
};
const DIRECTION: Record<string, FlexDirection> = {
  row: FlexDirection.Row,
  column: FlexDirection.Column,
  "row-reverse": FlexDirection.RowReverse,
  "column-reverse": FlexDirection.ColumnReverse,
};

/** Views that a native parent stretches over itself. */
const FILLS =
  /^(RNSScreen|RNSModalScreen|RNSScreenStack|RNSScreenContentWrapper|ModalHostView|RCTModalHostView)$/;
const MEASURED = /^(RCTText|AndroidTextInput)$/;
/** The width of a letter, relative to the font's size. */
const WIDTH = 0.52;

type Length = number | `${number}%`;

function lengthOf(value: unknown): Length | undefined {
  if (typeof value === "number") return value;
  if (typeof value !== "string" || !/^-?[\d.]+%?$/.test(value)) return undefined;
  return value.endsWith("%") ? (value as Length) : Number(value);
}
const lengthOrAuto = (value: unknown) => (value === "auto" ? value : lengthOf(value));
const numberOf = (value: unknown) => (Number.isNaN(Number(value ?? Number.NaN)) ? undefined : Number(value));

function applyStyle(yoga: Node, view: string, props: ViewNode["props"]): void {
  yoga.setWidth(lengthOrAuto(props.width));
  yoga.setHeight(lengthOrAuto(props.height));
  yoga.setMinWidth(lengthOf(props.minWidth));
  yoga.setMinHeight(lengthOf(props.minHeight));
  yoga.setMaxWidth(lengthOf(props.maxWidth));
  yoga.setMaxHeight(lengthOf(props.maxHeight));
  yoga.setFlex(numberOf(props.flex));
  yoga.setFlexGrow(numberOf(props.flexGrow));
  yoga.setFlexShrink(numberOf(props.flexShrink));
  if (props.flexBasis !== undefined) yoga.setFlexBasis(lengthOrAuto(props.flexBasis));
  yoga.setAspectRatio(numberOf(props.aspectRatio));
  yoga.setFlexDirection(DIRECTION[String(props.flexDirection)] ?? FlexDirection.Column);
  yoga.setJustifyContent(JUSTIFY[String(props.justifyContent)] ?? Justify.FlexStart);
  yoga.setAlignItems(ALIGN[String(props.alignItems)] ?? Align.Stretch);
  yoga.setAlignSelf(ALIGN[String(props.alignSelf)] ?? Align.Auto);
  yoga.setAlignContent(ALIGN[String(props.alignContent)] ?? Align.FlexStart);
  if (props.flexWrap === "wrap") yoga.setFlexWrap(Wrap.Wrap);
  if (props.display === "none") yoga.setDisplay(Display.None);
  if (view.endsWith("ScrollView")) yoga.setOverflow(Overflow.Scroll);
  yoga.setGap(Gutter.All, lengthOf(props.gap));
  yoga.setGap(Gutter.Row, lengthOf(props.rowGap));
  yoga.setGap(Gutter.Column, lengthOf(props.columnGap));
  // Several names mean the same edge: one that isn't given must not undo another.
  for (const [side, edge] of EDGES) {
    const margin = lengthOrAuto(props[`margin${side}`]);
    if (margin !== undefined) yoga.setMargin(edge, margin);
    const padding = lengthOf(props[`padding${side}`]);
    if (padding !== undefined) yoga.setPadding(edge, padding);
    const border = numberOf(props[`border${side}Width`]);
    if (border !== undefined) yoga.setBorder(edge, border);
    const inset = lengthOf(props[`inset${side}`] ?? props[side.toLowerCase()]);
    if (inset !== undefined) yoga.setPosition(edge, inset);
  }
  if (props.position === "absolute" || FILLS.test(view)) yoga.setPositionType(PositionType.Absolute);
  if (FILLS.test(view)) yoga.setPosition(Edge.All, 0);
}

/** Letters are measured roughly. */
function measure({ view, props, children }: ViewNode, fontScale: number, width: number, mode: MeasureMode) {
  const isField = view === "AndroidTextInput";
  const text = isField ? String(props.text ?? props.placeholder ?? "") : children.map(textOf).join("");
  const most = Number(props.maxFontSizeMultiplier) || Number.POSITIVE_INFINITY;
  const scale = props.allowFontScaling === false ? 1 : Math.min(fontScale, most);
  const size =
    scale * Number(props.fontSize ?? children.find((child) => child.props.fontSize)?.props.fontSize ?? 14);
  const lineHeight = props.lineHeight ? scale * Number(props.lineHeight) : size * 1.2;
  const room = mode === MeasureMode.Undefined ? Number.POSITIVE_INFINITY : Math.max(width, 1);
  const widths = text.split("\n").map((line) => line.length * size * WIDTH);
  const lines = widths.reduce((sum, line) => sum + Math.max(1, Math.ceil(line / room)), 0);
  return {
    width: mode === MeasureMode.Exactly ? width : Math.min(Math.max(...widths), room),
    height: Math.min(lines, Number(props.numberOfLines) || lines) * lineHeight,
  };
}

interface Built {
  node: ViewNode;
  yoga: Node;
  children: Built[];
}

function build(node: ViewNode, fontScale: number): Built {
  const yoga = Yoga.Node.create();
  applyStyle(yoga, node.view, node.props);
  if (MEASURED.test(node.view)) {
    yoga.setMeasureFunc((width, mode) => measure(node, fontScale, width, mode));
    return { node, yoga, children: [] };
  }
  const children = node.children.map((child) => build(child, fontScale));
  for (const [index, child] of children.entries()) yoga.insertChild(child.yoga, index);
  return { node, yoga, children };
}

/** Lays the views out as React Native's own layout engine does, and answers those that have moved or changed their size. */
export function layOut(
  views: ViewNode[],
  screen: { width: number; height: number },
  fontScale: number,
): ViewNode[] {
  const root = Yoga.Node.create();
  root.setWidth(screen.width);
  root.setHeight(screen.height);
  const trees = views.map((view) => build(view, fontScale));
  for (const [index, { yoga }] of trees.entries()) root.insertChild(yoga, index);
  root.calculateLayout(screen.width, screen.height, Direction.LTR);

  const changed: ViewNode[] = [];
  const read = ({ node, yoga, children }: Built, pageLeft: number, pageTop: number) => {
    const { left: x, top: y, width, height } = yoga.getComputedLayout();
    const before = node.family.frame;
    const frame = { x, y, width, height, pageX: pageLeft + x, pageY: pageTop + y };
    if (before?.x !== x || before.y !== y || before.width !== width || before.height !== height)
      changed.push(node);
    node.family.frame = frame;
    for (const child of children) read(child, frame.pageX, frame.pageY);
  };
  for (const tree of trees) read(tree, 0, 0);
  root.freeRecursive();
  return changed;
}
