import type { ViewNode } from './views';

const isHidden = ({ props }: ViewNode) =>
  props.display === 'none' || props.importantForAccessibility === 'no-hide-descendants';

/** Of the screens on a stack, people see the last. */
const shownChildren = ({ name, children }: ViewNode) =>
  name === 'RNSScreenStack' ? children.slice(-1) : children;

/** Everything that the app has drawn, whether people see it or not. */
export const allViews = (nodes: readonly ViewNode[]): ViewNode[] =>
  nodes.flatMap((node) => [node, ...allViews(node.children)]);

export const viewsInSight = (nodes: readonly ViewNode[]): ViewNode[] =>
  nodes
    .filter((node) => !isHidden(node))
    .flatMap((node) => [node, ...viewsInSight(shownChildren(node))]);

/** By what a screen reader says. */
export const labelOf = (node: ViewNode): string => node.props.accessibilityLabel ?? textOf(node);

const textOf = ({ name, props, children }: ViewNode): string =>
  name === 'RCTRawText' ? props.text : children.map(textOf).join('');
