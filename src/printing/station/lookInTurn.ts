import { isTimeout, withinLimit } from '@/core/api/timeLimit';

/** The cook waits. */
const LOOK_MS = 2000;
/** For the papers after one that has waited in vain. A service that had only stumbled answers within this. */
const NEXT_LOOK_MS = 300;

/** `jobId`: for who may look at its paper a second time. */
export type InTime = <Answer>(looking: Promise<Answer>, jobId?: string) => Promise<Answer>;

/**
 * Looks into one paper after the other, for one drain. Where the service is slow, only the first of them waits, also
 * for a second look: without any, the bar wouldn't get its drinks.
 */
export function lookInTurn(): InTime {
  let milliseconds = LOOK_MS;
  let slowJobId: string | undefined;
  return (looking, jobId) => {
    const isSecond = jobId !== undefined && jobId === slowJobId;
    const limit = { milliseconds: isSecond ? LOOK_MS : milliseconds };
    return withinLimit(looking, limit).catch((error) => {
      if (isTimeout(error)) {
        if (milliseconds === LOOK_MS) slowJobId = jobId;
        milliseconds = NEXT_LOOK_MS;
      }
      throw error;
    });
  };
}
