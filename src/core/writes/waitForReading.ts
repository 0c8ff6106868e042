import { readInTime } from '@/core/cache/readInTime';
import { isWorthAsking } from './isWorthAsking';

/**
 * Has a write last until the screen shows what became of it. Where nothing answers, people hear of its
 * failure before, and what they do next has to be safe without the reading, which goes on.
 */
export async function waitForReading(failure: unknown, reading: Promise<unknown>): Promise<void> {
  if (!(await isWorthAsking(failure))) return;
  await readInTime(reading).catch(() => undefined);
}
