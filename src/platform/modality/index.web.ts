import type { ViewProps } from 'react-native';
import type { Modality } from './types';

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
  // `holdFocus` takes the focus away, and knows where it was.
  leaveField: () => undefined,
  initialFocus: { dataSet: { initialFocus: true } } as ViewProps,
  holdFocus(view) {
    const element = view as unknown as HTMLElement;
    const before = document.activeElement;
    if (element.contains(before)) return () => undefined;
    element.tabIndex = -1;
    const first = element.querySelector<HTMLElement>('[data-initial-focus]');
    (first ?? element).focus({ preventScroll: true });
    return () => {
      const now = document.activeElement;
      const isFree = !now || now === document.body || element.contains(now);
      if (isFree && before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  },
} satisfies Modality;
