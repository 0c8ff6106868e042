import type { ViewProps } from 'react-native';
import { runtime } from '../runtime';
import { onBrowserBack } from './browserBack';
import { cover, unlessCovered } from './covers';
import { type FocusPlace, focusPlace, isFocusFree, isInterrupted, returnFocus } from './focusPlace';
import { makeFocusable } from './makeFocusable';
import type { Modality } from './types';

type Hold = { view: HTMLElement; before: FocusPlace | null };

/**
 * When the app itself leads back to a screen, the browser tells of it after the screen is in front, which
 * would take that for its own back button.
 */
const RETURN_MS = 300;

const holds: Hold[] = [];
/** Where the focus was when something last came up: a field in it may have taken it since. */
let lastPlace: FocusPlace | null = null;

export const modality = {
  dormant: (isDormant) => ({ inert: isDormant }) as ViewProps,
  onBackRequest(handler) {
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && !event.isComposing && !event.repeat) handler();
    };
    // Text inputs keep their keys to themselves: only the way down passes here.
    document.addEventListener('keydown', onKeyDown, { capture: true });
    const stopBack = onBrowserBack(() => {
      handler();
      return true;
    });
    const uncover = cover();
    return () => {
      uncover();
      document.removeEventListener('keydown', onKeyDown, { capture: true });
      stopBack();
    };
  },
  onScreenBack(handler) {
    let stop = () => {};
    const stopWaiting = modality.afterReturn(() => {
      stop = onBrowserBack(unlessCovered(handler));
    });
    return () => {
      stopWaiting();
      stop();
    };
  },
  onTabClose(hasWork) {
    // A desktop shell may show no question there, and would never close.
    if (runtime.desktopBridge()) return () => undefined;
    const ask = (event: BeforeUnloadEvent) => {
      if (hasWork()) event.preventDefault();
    };
    window.addEventListener('beforeunload', ask);
    return () => window.removeEventListener('beforeunload', ask);
  },
  afterReturn(goOn) {
    const timer = setTimeout(goOn, RETURN_MS);
    return () => clearTimeout(timer);
  },
  leaveField() {
    lastPlace = focusPlace();
  },
  isInterrupted: ({ target }) => isInterrupted(target as unknown as Element),
  initialFocus: { dataSet: { initialFocus: true } } as ViewProps,
  staysOnEnter: { blurOnSubmit: false },
  holdFocus(nativeView) {
    const view = nativeView as unknown as HTMLElement;
    const isInside = view.contains(document.activeElement);
    // Around the dialog lies what closes it, and a screen reader would say that instead of its name.
    const dialog = view.querySelector<HTMLElement>('[role=dialog], [role=alertdialog]') ?? view;
    const hold = { view, before: isInside ? lastPlace : focusPlace() };
    holds.push(hold);
    makeFocusable(dialog);
    if (!isInside) {
      const first = view.querySelector<HTMLElement>('[data-initial-focus]');
      (first ?? dialog).focus({ preventScroll: true });
    }
    return () => release(hold);
  },
} satisfies Modality;

function release(hold: Hold) {
  holds.splice(holds.indexOf(hold), 1);
  // What still stands on this view has to give the focus back to somewhere that stays.
  for (const upper of holds) {
    const place = upper.before?.element;
    if (!place?.isConnected || hold.view.contains(place)) upper.before = hold.before;
  }
  if (isFocusFree() || hold.view.contains(document.activeElement)) returnFocus(hold.before);
}
