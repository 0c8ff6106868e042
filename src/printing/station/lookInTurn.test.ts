/*
 * Looks into papers one after the other while the service never answers, and notes after how many
 * milliseconds each look is given up.
 */
import { lookInTurn } from './lookInTurn';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it.each([
  [
    'its first paper, and for a second look at that',
    'aa-bbcc',
    [2000, 2000, 300, 300, 300, 300, 300],
  ],
  ['its first paper alone, which needs no second look', 'a-bbcc', [2000, 300, 300, 300, 300, 300]],
  ['the first paper that it looks into last', '-bbcc', [2000, 300, 300, 300, 300]],
])('waits for a silent service only at %s', async (_which, looks, expected) => {
  const inTime = lookInTurn();
  const waits: number[] = [];
  for (const paper of looks) {
    const since = Date.now();
    // A dash is a look without a job id: it uses up the long wait, and no later look counts as its
    // second.
    const looking = inTime(new Promise(() => {}), paper === '-' ? undefined : paper);
    void looking.catch(() => waits.push(Date.now() - since));
    await jest.advanceTimersByTimeAsync(3000);
  }
  expect(waits).toEqual(expected);
});
