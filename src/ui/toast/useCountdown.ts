import { useState } from 'react';
import { steadyNow } from '@/core/dates/deviceClock';
import type { Toast } from './toasts';

export type Countdown = Pick<Toast, 'timeout' | 'since'>;

/** While the card comes into its place. */
const WAIT_MS = 180;

/** When a notice's ring begins to empty, in milliseconds from now, and for how long. One drawn anew began before. */
export function useCountdown({ timeout, since }: Countdown) {
  const [delay] = useState(() => since + WAIT_MS - steadyNow());
  return { delay, duration: Math.max(1, timeout - WAIT_MS) };
}
