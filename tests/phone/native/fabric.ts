import type { ViewFamily, ViewNode } from "../screen";
import type { Host, Payload } from "./host";

/** JavaScript holds a view as an empty object; what it stands for lies on the native side. */
type Reference = object;
export const nodes = new WeakMap<Reference, ViewNode>();

interface Family extends ViewFamily {
  view: string;
  handle: unknown;
  parent: Family | null;
}
const familyOf = (node: ViewNode) => node.family as Family;

function unwrap(reference: Reference): ViewNode {
  const node = nodes.get(reference);
  if (!node) throw new Error("This is no view of the phone");
  return node;
}

function wrap(node: ViewNode): Reference {
  const reference = {};
  nodes.set(reference, node);
  return reference;
}

type Rect = [x: number, y: number, width: number, height: number];
type OnRect = (...rect: Rect) => void;

export type Fabric = ReturnType<typeof createFabric>;

/** Fabric: the tree that React gives to the phone, with its layout and its events. */
export function createFabric(host: Host) {
  let handler: (handle: unknown, type: string, payload: Payload) => void = () => {};
  let priority = 0;
  const roots = new Map<number, { views: ViewNode[]; families: Set<Family> }>();
  const byTag = new Map<number, Family>();
  const listeners = {
    /** A view stands on the screen. */
    mount: (_family: ViewFamily, _view: string): void => {},
    event: (_tag: number, _type: string, _payload: Payload): void => {},
  };

  const clone = (reference: Reference, props?: Payload | null, children?: Reference[]): Reference => {
    const node = unwrap(reference);
    return wrap({
      ...node,
      props: props ? { ...node.props, ...props } : node.props,
      children: children ? children.map(unwrap) : [...node.children],
    });
  };

  function rectOf(reference: Reference): Rect | null {
    const frame = nodes.get(reference)?.family.current && unwrap(reference).family.frame;
    return frame ? [frame.pageX, frame.pageY, frame.width, frame.height] : null;
  }

  const manager = {
    unstable_DefaultEventPriority: 0,
    unstable_DiscreteEventPriority: 1,
    unstable_ContinuousEventPriority: 2,
    unstable_IdleEventPriority: 3,
    unstable_getCurrentEventPriority: () => priority,
    registerEventHandler: (given: typeof handler) => {
      handler = given;
    },
    createNode: (tag: number, view: string, _root: number, props: Payload, handle: unknown) => {
      const family: Family = { tag, view, handle, current: null, parent: null, frame: null };
      return wrap({ view, props: { ...props }, children: [], family });
    },
    cloneNode: (node: Reference) => clone(node),
    cloneNodeWithNewChildren: (node: Reference, children: Reference[] = []) =>
      clone(node, undefined, children),
    cloneNodeWithNewProps: (node: Reference, props: Payload) => clone(node, props),
    /** Its children may be left out. */
    cloneNodeWithNewChildrenAndProps: (
      node: Reference,
      ...rest: [props: Payload] | [children: Reference[], props: Payload]
    ) => (rest.length === 1 ? clone(node, rest[0], []) : clone(node, rest[1], rest[0])),
    appendChild: (parent: Reference, child: Reference) => {
      unwrap(parent).children.push(unwrap(child));
      return parent;
    },
    createChildSet: () => [],
    appendChildToSet: (set: Reference[], child: Reference) => void set.push(child),
    completeRoot: (root: number, set: Reference[]) => commit(root, set.map(unwrap)),
    setIsJSResponder() {},
    configureNextLayoutAnimation() {},
    sendAccessibilityEvent() {},
    findShadowNodeByTag_DEPRECATED: (tag: number) => {
      const current = byTag.get(tag)?.current;
      return current ? wrap(current) : null;
    },
    setNativeProps: (node: Reference, props: Payload) => {
      const { current } = unwrap(node).family;
      if (current) Object.assign(current.props, props);
    },
    dispatchCommand: (reference: Reference, command: string) => {
      const { family } = unwrap(reference);
      if (command === "focus") send(family, "topFocus", {});
      if (command === "blur") send(family, "topBlur", {});
    },
    findNodeAtPoint: (_node: Reference, _x: number, _y: number, callback: (found: null) => void) =>
      callback(null),
    compareDocumentPosition: () => 1,
    getBoundingClientRect: rectOf,
    measure: (
      reference: Reference,
      callback: (x: number, y: number, width: number, height: number, pageX: number, pageY: number) => void,
    ) => {
      const frame = rectOf(reference) && unwrap(reference).family.frame;
      if (frame) callback(frame.x, frame.y, frame.width, frame.height, frame.pageX, frame.pageY);
    },
    measureInWindow: (node: Reference, callback: OnRect) => {
      const rect = rectOf(node);
      if (rect) callback(...rect);
    },
    measureLayout: (node: Reference, relative: Reference, onFail: () => void, onSuccess: OnRect) => {
      const inner = rectOf(node);
      const outer = rectOf(relative);
      if (inner && outer) onSuccess(inner[0] - outer[0], inner[1] - outer[1], inner[2], inner[3]);
      else onFail();
    },
  };

  function commit(root: number, views: ViewNode[]): void {
    const before = roots.get(root)?.families ?? new Set();
    const families = new Set<Family>();
    const walk = (node: ViewNode, parent: Family | null) => {
      const family = familyOf(node);
      families.add(family);
      Object.assign(family, { current: node, parent });
      byTag.set(family.tag, family);
      for (const child of node.children) walk(child, family);
    };
    for (const node of views) walk(node, null);
    for (const family of before) {
      if (families.has(family)) continue;
      family.current = null;
      byTag.delete(family.tag);
    }
    roots.set(root, { views, families });
    tellLayout(host.layout(views));
    const mounted = [...families].filter((family) => !before.has(family));
    host.setTimeout(() => {
      for (const family of mounted) if (family.current) listeners.mount(family, family.view);
    }, 0);
  }

  function tellLayout(moved: ViewNode[]): void {
    host.setTimeout(() => {
      for (const { family } of moved) {
        if (!family.current?.props.onLayout || !family.frame) continue;
        const { x, y, width, height } = family.frame;
        send(family, "topLayout", { layout: { x, y, width, height } });
      }
    }, 0);
  }

  /** An event of a view; those of a finger or a key are more urgent than others. */
  function send(family: ViewFamily, type: string, payload: Payload, urgency = 0): void {
    // Of a view that is gone React hears only that its finger has lifted.
    if (!family.current && type !== "topTouchEnd") return;
    listeners.event(family.tag, type, payload);
    const before = priority;
    priority = urgency;
    try {
      handler(family.current && (family as Family).handle, type, { target: family.tag, ...payload });
    } catch (error) {
      host.fault(`event ${type}`, error);
    } finally {
      priority = before;
    }
  }

  return {
    manager,
    send,
    listeners,
    rectOf,
    views: () => [...roots.values()].flatMap(({ views }) => views),
    parentOf: (node: ViewNode) => familyOf(node).parent?.handle ?? null,
    childrenOf: (node: ViewNode) =>
      node.family.current?.children.map((child) => familyOf(child).handle) ?? [],
  };
}
