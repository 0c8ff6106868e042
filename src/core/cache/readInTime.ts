import { withinLimit } from '../api/timeLimit';

const LIMIT_MS = 15_000;

/** For a reading that somebody waits for: it tries again by itself, for longer than people wait. */
export const readInTime = <Answer>(reading: Promise<Answer>): Promise<Answer> =>
  withinLimit(reading, { milliseconds: LIMIT_MS, pausesForPeople: true });
