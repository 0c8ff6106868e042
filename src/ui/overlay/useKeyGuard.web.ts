import { useEffect } from 'react';
import { focusReturnedAt } from '@/platform/modality/focusPlace';
import { isFrontUnread, READING_MS } from './unreadFront';

/** Nobody types that fast. A scanner does, and ends its code with Enter. */
const SCANNER_PAUSE_MS = 35;

/**
 * A key that is held, or pressed twice, is not for what the first press has brought up: it would answer a question
 * that nobody has read. Nor is the end of a code that somebody scans. What types or moves the focus goes on.
 */
export function useKeyGuard() {
  useEffect(() => {
    let typed = { at: Number.NEGATIVE_INFINITY, field: null as EventTarget | null };
    let movedAt = Number.NEGATIVE_INFINITY;
    let lastKeyAt = Number.NEGATIVE_INFINITY;
    function isCareless(event: KeyboardEvent, field: Element | null) {
      const { key, repeat, target, timeStamp: pressedAt } = event;
      if (repeat) return true;
      if (!field && key === 'Enter' && pressedAt - lastKeyAt <= SCANNER_PAUSE_MS) return true;
      const typedAt = field && typed.field === field ? typed.at : Number.NEGATIVE_INFINITY;
      // Who knows a sheet by heart goes to its button at once. A question is read first.
      const isQuestion = closest(target, '[role=alertdialog]') !== null;
      const chosenAt = isQuestion ? typedAt : Math.max(typedAt, movedAt);
      const returnedAt = focusReturnedAt(target);
      const isReturned = pressedAt - returnedAt < READING_MS && chosenAt < returnedAt;
      return isReturned || isFrontUnread({ pressedAt, chosenAt });
    }
    function onKeyDown(event: KeyboardEvent) {
      const { key, target, timeStamp } = event;
      const field = closest(target, 'input, textarea');
      const isPress = field
        ? key === 'Enter' && field.tagName === 'INPUT'
        : (key === 'Enter' || key === ' ') && closest(target, PRESSABLE) !== null;
      if (isPress && isCareless(event, field)) {
        event.preventDefault();
        event.stopPropagation();
      }
      if (key.length === 1) lastKeyAt = timeStamp;
      if (MOVES.test(key)) movedAt = timeStamp;
    }
    const onInput = ({ target }: Event) => {
      typed = { at: performance.now(), field: target };
    };
    // The terminal's scanner listens before, on the document itself.
    document.body.addEventListener('keydown', onKeyDown, true);
    document.body.addEventListener('input', onInput, true);
    return () => {
      document.body.removeEventListener('keydown', onKeyDown, true);
      document.body.removeEventListener('input', onInput, true);
    };
  }, []);
}

const MOVES = /^(Tab|Arrow)/;

const PRESSABLE = 'a, button, [tabindex="0"]';

const closest = (target: EventTarget | null, selector: string) =>
  target instanceof Element ? target.closest(selector) : null;
