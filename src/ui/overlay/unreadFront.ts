import { useLayoutEffect } from 'react';

/** Nobody has read a question sooner, and few press one key twice more slowly. */
const READING_MS = 500;

/** When what lies in front has come up, and when that was drawn. */
let cameAt = Number.NEGATIVE_INFINITY;
let drawnAt = Number.NEGATIVE_INFINITY;

/** Whether it has been in sight for too short a time to be answered. `answeredAt`: people have begun to type there. */
export const isFrontUnread = (answeredAt = Number.NEGATIVE_INFINITY) =>
  performance.now() - drawnAt < READING_MS && answeredAt < cameAt;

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
