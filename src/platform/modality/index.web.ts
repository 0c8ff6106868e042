import type { ViewProps } from 'react-native';
import { runtime } from '../runtime';
import { onBrowserBack } from './browserBack';
import { cover, unlessCovered } from './covers';
import { makeFocusable } from './makeFocusable';
import type { Modality } from './types';

type Hold = { view: HTMLElement; dialog: HTMLElement; before: Element | null };

/**
 * When the app itself leads back to a screen, the browser tells of it after the screen is in front, which
 * would take that for its own back button.
 */
const RETURN_MS = 300;

const holds: Hold[] = [];
/** Where the focus was when something last came up: a field in it may have taken it since. */
let lastFocus: Element | null = null;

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
    lastFocus = document.activeElement;
  },
  initialFocus: { dataSet: { initialFocus: true } } as ViewProps,
  holdFocus(nativeView) {
    const view = nativeView as unknown as HTMLElement;
    const isInside = view.contains(document.activeElement);
    // Around the dialog lies what closes it, and a screen reader would say that instead of its name.
    const dialog = view.querySelector<HTMLElement>('[role=dialog], [role=alertdialog]') ?? view;
    const hold = { view, dialog, before: isInside ? lastFocus : document.activeElement };
    holds.push(hold);
    makeFocusable(dialog);
    if (!isInside) {
      const first = view.querySelector<HTMLElement>('[data-initial-focus]');
      (first ?? dialog).focus({ preventScroll: true });
    }
    const keeper = new MutationObserver(() => {
      // The button that was pressed went with its step: the next one begins here.
      const isLost = document.activeElement === document.body;
      if (isLost && holds.at(-1) === hold) dialog.focus({ preventScroll: true });
    });
    keeper.observe(view, { childList: true, subtree: true });
    return () => {
      keeper.disconnect();
      release(hold);
    };
  },
} satisfies Modality;

function release(hold: Hold) {
  holds.splice(holds.indexOf(hold), 1);
  // What still stands on this view has to give the focus back to somewhere that stays.
  for (const upper of holds) {
    const isLost = !upper.before?.isConnected || hold.view.contains(upper.before);
    if (isLost) upper.before = hold.before;
  }
  const now = document.activeElement;
  const isFree = !now || now === document.body || hold.view.contains(now);
  // What led here may be gone by now, like the row of a deleted record.
  const back = hold.before?.isConnected ? hold.before : holds.at(-1)?.dialog;
  if (isFree && back instanceof HTMLElement) back.focus({ preventScroll: true });
}
