import { makeFocusable } from './makeFocusable';

/** Where people are, though it may be unable to have the focus just now. */
export type FocusPlace = {
  element: HTMLElement;
  /** What it said when people came there. */
  text: string | null;
  /** From the inside out. */
  around: readonly HTMLElement[];
  /** Of the sheet or question that it stands in. */
  title: string | null | undefined;
};

/** A page comes into sight piece by piece, and on a busy device late. */
const LONGEST_REVEAL_MS = 3000;
/** Until then, a list that has come back draws its rows. */
const ROWS_SETTLE_MS = 1000;

/**
 * A browser forgets where the focus was once that goes off, as most buttons do while they are at work, or is removed.
 * Null where people have left it themselves.
 */
let place: FocusPlace | null = null;
/** Has the focus in its stead. */
let standIn: Element | null = null;

let returned = { to: null as Element | null, at: Number.NEGATIVE_INFINITY };
/** Gets it back at this very moment. */
let returning: Element | null = null;
/** Had it when people went to another window, and gets it back with that. */
let behindWindow: EventTarget | null = null;
/** What stood in the fields that people were called away from. */
const textsBefore = new WeakMap<EventTarget, string>();

export const focusPlace = () => place;

/** When it came back by itself to this button, which may do something else by now. */
export const focusReturnedAt = (element: EventTarget | null) =>
  element === returned.to ? returned.at : Number.NEGATIVE_INFINITY;

/** As a field loses the focus: people were called away by what covers it, or look at another window. */
export const isInterrupted = (field: Element) =>
  document.activeElement === field || !canTakeFocus(field);

/** As a field gets the focus: nobody has chosen it, they only go on with the same text. */
export const isResumed = (field: HTMLInputElement) =>
  (field === returning || field === behindWindow) && textsBefore.get(field) === field.value;

const isLost = () => {
  const now = document.activeElement;
  return !now || now === document.body || now === standIn;
};

/** Nothing has it that people have chosen, and still see. */
export const isFocusFree = () =>
  isLost() || (document.activeElement !== null && !canTakeFocus(document.activeElement));

/** In sight, and neither off nor covered by what has to be answered first. */
export const canTakeFocus = (element: Element) =>
  element.isConnected &&
  !element.matches(':disabled') &&
  !element.closest('[inert]') &&
  element.checkVisibility();

/** Brings it back as soon as it can be there. Until then, and where it can't, what lies around has it. */
export function returnFocus(to: FocusPlace | null) {
  place = to;
  if (!to) return;
  if (canTakeFocus(to.element)) return focusOn(to.element);
  standInFor(to);
  const since = performance.now();
  const look = () => {
    onChange();
    const isWaiting = place === to && isLost() && performance.now() - since < LONGEST_REVEAL_MS;
    if (isWaiting) requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}

/** To a page that was covered. A long list that comes back may use the row for another of its entries. */
export function returnToPage(to: FocusPlace) {
  returnFocus(to);
  let { element } = to;
  const since = performance.now();
  const follow = () => {
    const isOther = document.activeElement === element && element.textContent !== to.text;
    const row = isOther ? onlyOneSaying(to.text) : undefined;
    if (row) {
      element = row;
      focusOn(row);
    }
    const isThere = document.activeElement === element || isLost();
    if (isThere && performance.now() - since < ROWS_SETTLE_MS) requestAnimationFrame(follow);
  };
  requestAnimationFrame(follow);
}

/** Buttons of many rows say the same, and then nobody knows which it was. */
function onlyOneSaying(text: string | null) {
  const stops = document.querySelectorAll<HTMLElement>('[tabindex="0"]');
  const [only, ...others] = [...stops].filter(
    (stop) => stop.textContent === text && canTakeFocus(stop),
  );
  return others.length === 0 ? only : undefined;
}

function focusOn(element: HTMLElement) {
  returned = { to: element, at: performance.now() };
  returning = element;
  element.focus({ preventScroll: true });
  returning = null;
}

function standInFor({ around, title }: FocusPlace) {
  const dialog = around.find(isDialog);
  // Its name says which step has come.
  const isOtherStep = dialog && titleOf(dialog) !== title && canTakeFocus(dialog);
  const isQuiet = (element: HTMLElement) => element.tabIndex < 0 && canTakeFocus(element);
  const nearest = isOtherStep ? dialog : around.find(isQuiet);
  if (!nearest) return;
  standIn = nearest;
  makeFocusable(nearest);
  focusOn(nearest);
}

const isDialog = (element: Element) => element.matches('[role=dialog], [role=alertdialog]');

const titleOf = (dialog: Element | undefined) => dialog?.getAttribute('aria-label');

/** After the fields themselves have heard of it. */
function onFocus({ target }: FocusEvent) {
  behindWindow = null;
  if (!(target instanceof HTMLElement) || target === standIn) return;
  standIn = null;
  const around: HTMLElement[] = [];
  let outer = target.parentElement;
  while (outer && outer !== document.body) {
    around.push(outer);
    outer = outer.parentElement;
  }
  const title = titleOf([target, ...around].find(isDialog));
  place = { element: target, text: target.textContent, around, title };
}

/** A press beside it, or a line that is finished, ends the stay. What is taken from people is gone a moment later. */
function onBlur({ target, relatedTarget }: FocusEvent) {
  if (target === document.activeElement) behindWindow = target;
  if (target instanceof HTMLInputElement) {
    if (isInterrupted(target)) textsBefore.set(target, target.value);
    else textsBefore.delete(target);
  }
  if (relatedTarget) return;
  queueMicrotask(() => {
    if (place?.element === target && isLost() && canTakeFocus(place.element)) place = null;
  });
}

function onChange() {
  if (!place || !isLost()) return;
  const { element } = place;
  if (canTakeFocus(element)) focusOn(element);
  // From a button that is only off, the browser itself goes on to the next one.
  else if (!element.isConnected && document.activeElement !== standIn) standInFor(place);
}

// The app also runs where nothing is drawn.
if (typeof document !== 'undefined') {
  document.addEventListener('focusin', onFocus);
  document.addEventListener('focusout', onBlur);
  new MutationObserver(onChange).observe(document, {
    subtree: true,
    childList: true,
    attributeFilter: ['disabled', 'inert'],
  });
}
