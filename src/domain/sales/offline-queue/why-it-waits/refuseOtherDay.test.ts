/*
 * Checks which waiting orders refuseOtherDay lets through, by the time they were saved and the
 * time the service is back.
 */
import type { QueuedSale } from '../storage/queuedSale';
import type { BranchReader } from './branchRules';
import { refuseOtherDay } from './refuseOtherDay';

afterEach(() => jest.useRealTimers());

// The second case is only 20 minutes old, under the hour in which guests surely wait, so its dates
// aren't compared.
it.each([
  ['goes out after midnight', '2026-12-31T23:50-03:00', '2027-01-01T01:30-03:00', true],
  ['goes out while the party lasts', '2027-01-01T04:50-03:00', '2027-01-01T05:10-03:00', true],
  ['waits for people in the morning', '2027-01-01T03:50-03:00', '2027-01-01T08:00-03:00', false],
  ['waits for people a day later', '2026-12-31T20:00-03:00', '2027-01-01T20:00-03:00', false],
])('an unpaid order %s: saved at %s, back at %s', async (_what, createdAt, now, goesOut) => {
  jest.useFakeTimers({ now: new Date(now) });
  const branches = { settings: async () => ({}) } as unknown as BranchReader;
  // Without an order, isPlaced answers false before it requests anything.
  const sent = refuseOtherDay(jest.fn(), { createdAt } as QueuedSale, branches);
  await (goesOut ? expect(sent).resolves.toBeUndefined() : expect(sent).rejects.toThrow('Es del'));
});
