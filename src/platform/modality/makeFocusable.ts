/** For what a screen reader should say next. Nothing can be pressed there: a ring around it would say nothing. */
export function makeFocusable(element: HTMLElement) {
  element.tabIndex = -1;
  element.style.outline = 'none';
}
