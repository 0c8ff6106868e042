import type { ViewProps } from 'react-native';
import type { Modality } from './types';

type Hold = { view: HTMLElement; before: Element | null };

const holds: Hold[] = [];
/** Where the focus was when something last came up: a field in it may have taken it since. */
let lastFocus: Element | null = null;

export const modality = {
  dormant: (isDormant) => ({ inert: isDormant }) as ViewProps,
  onBackRequest(handler) {
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key === 'Escape' && !event.isComposing) handler();
    };
    // Text inputs keep their keys to themselves: only the way down passes here.
    document.addEventListener('keydown', onKeyDown, { capture: true });
    return () => document.removeEventListener('keydown', onKeyDown, { capture: true });
  },
  leaveField() {
    lastFocus = document.activeElement;
  },
  initialFocus: { dataSet: { initialFocus: true } } as ViewProps,
  holdFocus(nativeView) {
    const view = nativeView as unknown as HTMLElement;
    const isInside = view.contains(document.activeElement);
    const hold: Hold = { view, before: isInside ? lastFocus : document.activeElement };
    holds.push(hold);
    if (!isInside) {
      view.tabIndex = -1;
      // It fills the window: a ring around it would say nothing.
      view.style.outline = 'none';
      const first = view.querySelector<HTMLElement>('[data-initial-focus]');
      (first ?? view).focus({ preventScroll: true });
    }
    return () => release(hold);
  },
} satisfies Modality;

function release(hold: Hold) {
  holds.splice(holds.indexOf(hold), 1);
  // What still stands on this view has to give the focus back to somewhere that stays.
  for (const upper of holds) if (hold.view.contains(upper.before)) upper.before = hold.before;
  const now = document.activeElement;
  const isFree = !now || now === document.body || hold.view.contains(now);
  if (isFree && hold.before instanceof HTMLElement) hold.before.focus({ preventScroll: true });
}
