import { isTimeout, withinLimit } from '@/core/api/timeLimit';

/** The cook waits. */
const LOOK_MS = 2000;
/** For the papers after one that has waited in vain. A service that had only stumbled answers within this. */
const NEXT_LOOK_MS = 300;

export type InTime = <Answer>(looking: Promise<Answer>) => Promise<Answer>;

/** Looks into one paper after the other, for one drain. Where the service is slow, only the first of them waits. */
export function lookInTurn(): InTime {
  let milliseconds = LOOK_MS;
  return (looking) =>
    withinLimit(looking, { milliseconds }).catch((error) => {
      if (isTimeout(error)) milliseconds = NEXT_LOOK_MS;
      throw error;
    });
}
