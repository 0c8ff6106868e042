import { withinLimit } from '@/core/api/timeLimit';
import { isWorthAsking } from './isWorthAsking';

/** A reading tries again by itself, for longer than people wait. */
const LIMIT_MS = 15_000;

/**
 * Has a write last until the screen shows what became of it. Where nothing answers, people hear of its
 * failure before, and what they do next has to be safe without the reading, which goes on.
 */
export async function waitForReading(failure: unknown, reading: Promise<unknown>): Promise<void> {
  if (!(await isWorthAsking(failure))) return;
  const limit = { milliseconds: LIMIT_MS, cancel: () => undefined };
  await withinLimit(reading, limit).catch(() => undefined);
}
