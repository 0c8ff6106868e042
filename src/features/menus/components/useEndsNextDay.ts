import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { hhmmToMinutes } from '../dayTimes';

const TYPING_PAUSE_MS = 300;

/**
 * Whether the typed times run past midnight. "1" may be the beginning of "15:00", until its typing pauses. What
 * is said of it stands there before the field is left, or the button below would move away from under the press.
 */
export function useEndsNextDay(start: string, end: string): boolean {
  const typedEnd = useDebouncedQuery(end, TYPING_PAUSE_MS);
  const [from, to] = [hhmmToMinutes(start), hhmmToMinutes(typedEnd)];
  return from !== null && to !== null && to < from;
}
