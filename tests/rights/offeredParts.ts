/** What a page consists of once it is drawn. */
export type Part = {
  type: unknown;
  // biome-ignore lint/suspicious/noExplicitAny: they are those of any element.
  props: any;
  children?: readonly (Part | string)[] | null;
};

const CONTROLS = ['button', 'link', 'switch', 'checkbox', 'radio', 'tab', 'menuitem'];

export const isControl = ({ type, props }: Part) =>
  type === 'TextInput' || CONTROLS.includes(props.role ?? props.accessibilityRole);

const isHidden = ({ props }: Part) =>
  props['aria-hidden'] === true ||
  props.accessibilityElementsHidden === true ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  [props.style].flat(9).findLast((style) => style?.display)?.display === 'none';

const isDisabled = ({ props }: Part) =>
  props['aria-disabled'] === true ||
  props.accessibilityState?.disabled === true ||
  props.editable === false;

function textsIn(part: Part | string): string[] {
  if (typeof part === 'string') return [part];
  if (isHidden(part)) return [];
  const inside = (part.children ?? []).flatMap(textsIn);
  return part.type === 'Text' ? [inside.join('')] : inside;
}

export const nameOf = (part: Part): string =>
  part.props['aria-label'] ?? part.props.accessibilityLabel ?? textsIn(part)[0] ?? '';

/** What people can press or fill in, and what they only read, of the sheet in front or of the page. */
export function offeredParts(page: readonly (Part | string)[]) {
  const actions: string[] = [];
  const texts: string[] = [];
  function look(part: Part | string) {
    if (typeof part === 'string' || isHidden(part)) return;
    if (isControl(part)) (isDisabled(part) ? texts : actions).push(nameOf(part));
    else if (part.type === 'Text') texts.push(...textsIn(part));
    else part.children?.forEach(look);
  }
  page.forEach(look);
  return { actions, texts };
}
