import { useLayoutEffect } from 'react';

/** Nobody has read a question sooner, and few press one key twice more slowly. */
export const READING_MS = 500;

/** When what lies in front has come up, and when that was drawn. */
let cameAt = Number.NEGATIVE_INFINITY;
let drawnAt = Number.NEGATIVE_INFINITY;

type Answer = {
  /** When people pressed. A busy device may hear of it much later. */
  pressedAt?: number;
  /** When people last typed there, or moved on to what they pressed. */
  chosenAt?: number;
};

/** Whether it had been in sight for too short a time to be answered. */
export const isFrontUnread = ({
  pressedAt = performance.now(),
  chosenAt = Number.NEGATIVE_INFINITY,
}: Answer = {}) => pressedAt - drawnAt < READING_MS && chosenAt < cameAt;

/** Another text for each page, sheet or question that comes to the front. */
export function useUnreadFront(front: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when something else comes to the front
  useLayoutEffect(() => {
    cameAt = performance.now();
    drawnAt = Number.POSITIVE_INFINITY;
    const frame = requestAnimationFrame(() => {
      drawnAt = performance.now();
    });
    return () => {
      cancelAnimationFrame(frame);
      drawnAt = Number.NEGATIVE_INFINITY;
    };
  }, [front]);
}
