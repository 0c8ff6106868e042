/*
 * Stands in for the system's side of React Native's Fabric renderer. The renderer creates and
 * clones nodes through the manager, gathers the top ones in a set and completes a root with it;
 * that set is then what the app shows. Completing a root also queues size events and looks for
 * loose text. Events go back through the one handler that the renderer registers. A change makes a
 * new node with the old handle, so the handle is what tells that two nodes are the same view.
 */
import type { Engine } from './engine';

export type ViewNode = {
  tag: number;
  name: string;
  // biome-ignore lint/suspicious/noExplicitAny: every kind of view has its own.
  props: Record<string, any>;
  /** What the app's events are told about. */
  handle: object;
  children: ViewNode[];
  /** By this, the animation library knows what belongs to the system. */
  REANIMATED_MAGIC_KEY: true;
};

type Window = { width: number; height: number };
type Dispatch = (handle: object, event: string, payload: object) => void;

/**
 * The same insets as RNCSafeAreaContext gives as its initial metrics, so the later event brings
 * the app no new values.
 */
const BARS = { top: 24, bottom: 48, left: 0, right: 0 };

const ROW_HEIGHT = 60;

/**
 * The views that the app asks the system for. There is no layout: what names no size is as wide as the
 * window, scrolling areas and screens are as high, and everything else is as high as a row.
 */
export function createViews(
  { width, height }: Window,
  { later }: Engine,
  onFailure: (failure: unknown) => void,
) {
  const roots = new Map<number, ViewNode[]>();
  // Holds handles, not nodes, because each clone is a new object. A view is therefore told its
  // size once, even if its props change it later. Being weak, the set doesn't keep views that are
  // gone.
  const measured = new WeakSet<object>();
  // Events before the renderer has registered its handler go nowhere.
  let dispatch: Dispatch = () => undefined;

  // Only numbers count as sizes: a width of "50%" becomes the window's. Without a height, an
  // RNSScreen is as high as the window and an RCTView gets 60.
  const sizeOf = ({ name, props }: ViewNode) => ({
    width: typeof props.width === 'number' ? props.width : width,
    height:
      typeof props.height === 'number'
        ? props.height
        : /Scroll|Screen/.test(name)
          ? height
          : ROW_HEIGHT,
  });

  function tellSizes(node: ViewNode) {
    for (const child of node.children) tellSizes(child);
    if (measured.has(node.handle)) return;
    if (node.name === 'RNCSafeAreaProvider') {
      measured.add(node.handle);
      const frame = { x: 0, y: 0, width, height };
      // Sent later because the renderer is still in the middle of completing the root. Using the
      // engine's timer also means that nothing is sent once the app has ended.
      later(() => dispatch(node.handle, 'topInsetsChange', { insets: BARS, frame }));
    } else if (node.props.onLayout) {
      measured.add(node.handle);
      const layout = { x: 0, y: 0, ...sizeOf(node) };
      later(() => dispatch(node.handle, 'topLayout', { layout, target: node.tag }));
    }
  }

  /** React Native ends the whole app over these. */
  function refuseLooseText({ name, children }: ViewNode) {
    for (const child of children) {
      // The parent's name decides, so a raw text is fine in RCTText or RCTVirtualText and reported
      // in RCTView.
      if (child.name === 'RCTRawText' && !/Text/.test(name)) {
        onFailure(new Error(`A text outside <Text>, in ${name}: "${child.props.text}"`));
      }
      refuseLooseText(child);
    }
  }

  // Without a layout, everything sits at the origin; only the size differs.
  const rectOf = (node: ViewNode) => {
    const size = sizeOf(node);
    return [0, 0, size.width, size.height] as const;
  };
  type Measured = (...sizes: number[]) => void;
  // The list of children is copied too, since appendChild changes it in place and would otherwise
  // alter a tree that is already shown. The changes come last and win.
  const copy = (node: ViewNode, changes: Partial<ViewNode>): ViewNode => ({
    ...node,
    children: [...node.children],
    ...changes,
  });

  const manager = {
    createNode: (tag: number, name: string, _root: number, props: object, handle: object) => ({
      ...{ tag, name, props: { ...props }, handle, children: [], REANIMATED_MAGIC_KEY: true },
    }),
    cloneNode: (node: ViewNode) => copy(node, {}),
    // Without a list, the clone starts empty and the renderer appends the children afterwards.
    cloneNodeWithNewChildren: (node: ViewNode, children: ViewNode[] = []) =>
      copy(node, { children: [...children] }),
    cloneNodeWithNewProps: (node: ViewNode, props: object) =>
      copy(node, { props: { ...node.props, ...props } }),
    cloneNodeWithNewChildrenAndProps(node: ViewNode, first: object, second?: object) {
      // The renderer passes either children and props or props alone. In the second case the clone
      // starts with no children, and they are appended later.
      const [children, props] = Array.isArray(first) ? [first, second] : [[], first];
      return copy(node, { children: [...children], props: { ...node.props, ...props } });
    },
    createChildSet: () => [],
    appendChild(parent: ViewNode, child: ViewNode) {
      parent.children.push(child);
      return parent;
    },
    appendChildToSet: (set: ViewNode[], child: ViewNode) => void set.push(child),
    completeRoot(root: number, nodes: ViewNode[]) {
      // Replaces the root's whole tree, so a view that isn't in the new set is gone from the
      // screen.
      roots.set(root, nodes);
      nodes.forEach(tellSizes);
      nodes.forEach(refuseLooseText);
    },
    registerEventHandler(handler: Dispatch) {
      dispatch = handler;
    },
    findNodeAtPoint() {},
    findShadowNodeByTag_DEPRECATED: () => null,
    setNativeProps() {},
    dispatchCommand() {},
    sendAccessibilityEvent() {},
    setIsJSResponder() {},
    configureNextLayoutAnimation() {},
    unstable_DefaultEventPriority: 32,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => 32,
  };

  /** Answers at once, as a component may ask for its size while it comes up. */
  const dom = {
    // The six values are x, y, width and height, then the position on the page: 0, 0, 411, 60, 0,
    // 0 for a plain row in a window 411 wide.
    measure: (node: ViewNode, answer: Measured) => answer(...rectOf(node), 0, 0),
    measureInWindow: (node: ViewNode, answer: Measured) => answer(...rectOf(node)),
    measureLayout: (node: ViewNode, _other: ViewNode, _onFail: () => void, answer: Measured) =>
      answer(...rectOf(node)),
    getBoundingClientRect: rectOf,
    getScrollPosition: () => [0, 0],
    isConnected: () => true,
    compareDocumentPosition: () => 0,
    getParentNode: () => null,
    setNativeProps() {},
  };

  return {
    manager,
    modules: { NativeDOMCxx: dom },
    roots: () => [...roots.values()].flat(),
    // Looks up the handler at the time of the event. Fields of the payload come last and could
    // replace the target.
    tell: (node: ViewNode, event: string, payload: object = {}) =>
      dispatch(node.handle, event, { target: node.tag, ...payload }),
  };
}

export type Views = ReturnType<typeof createViews>;
