/*
 * Sends a job at a chosen second into a simulated run of failed and answered queue requests, then
 * checks whether it counts as possibly printed.
 */
import { stumbles } from './stumbles';

const seconds = (count: number) => count * 1000;

it.each([
  ['as the network went away', 0, true],
  ['while only this station had none', 90, false],
  ['between two outages', 600, false],
  ['as it went away again', 900, true],
])('a paper may have come out at its till when it was sent %s', (_when, sentAfter, mayBeOut) => {
  jest.useFakeTimers();
  // The outage notes outlive each case, so every case uses a printer of its own.
  const printerId = `sent after ${sentAfter}`;
  const start = Date.now();
  for (let asked = 15; asked <= Math.max(sentAfter, 180) + 30; asked += 15) {
    jest.setSystemTime(start + seconds(asked));
    if (asked > 180 && asked < 900) stumbles.noteAnswer(printerId);
    else stumbles.note(printerId, new TypeError('Network request failed'));
  }
  const createdAt = new Date(start + seconds(sentAfter)).toISOString();
  expect(stumbles.hasWaitedThrough({ printerId, createdAt })).toBe(mayBeOut);
  jest.useRealTimers();
});
