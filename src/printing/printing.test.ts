/*
 * Checks when a sequence of tickets pauses or stops, and when a kitchen ticket prints without
 * being asked for. The runs of printSequence get a sleep that notes the milliseconds in the same
 * log as the prints, so one comparison shows both the length of a pause and its place. Nothing
 * waits for real. The last table asks shouldAutoprintForChannel about settings and a channel, with
 * no printer involved.
 */
import { shouldAutoprintForChannel } from './kitchen-tickets/printsByItself';
import { type PrintStep, printSequence } from './printSequence';

const run = async (steps: Omit<PrintStep, 'print'>[], tearDelayMs?: number) => {
  const log: (string | number)[] = [];
  await printSequence(
    steps.map((step, index) => ({ ...step, print: async () => log.push(`ticket ${index + 1}`) })),
    { sleep: async (milliseconds) => log.push(milliseconds), tearDelayMs },
  );
  return log;
};

const till = { printerId: 'till', hasAutoCutter: false };

// Without a given pause TEAR_DELAY_MS counts, 2500 here. A pause of 0 is kept, because `??`
// replaces null and undefined alone. Two steps without a printerId don't share a paper, although
// null equals null.
it.each([
  ['the same paper', [till, till], undefined, 2500],
  ['a shorter pause', [till, till], 100, 100],
  ['no pause', [till, till], 0, null],
  ['a cutter', [{ ...till, hasAutoCutter: true }, till], undefined, null],
  ['another printer', [till, { ...till, printerId: 'kitchen' }], undefined, null],
  [
    'no printer of this device',
    [
      { ...till, printerId: null },
      { ...till, printerId: null },
    ],
    undefined,
    null,
  ],
])('leaves time to tear off a ticket: %s', async (_case, steps, tearDelayMs, pause) => {
  // Null stands for no call of sleep. A pause after the last ticket would fail too, as one entry
  // too many.
  expect(await run(steps, tearDelayMs)).toEqual(
    ['ticket 1', pause, 'ticket 2'].filter((entry) => entry !== null),
  );
});

it('stops at a ticket that fails', async () => {
  const next = jest.fn();
  const jam = { ...till, print: () => Promise.reject(new Error('Sin papel')) };
  const steps = [jam, { ...till, print: next }];
  await expect(printSequence(steps, { sleep: jest.fn() })).rejects.toThrow('Sin papel');
  expect(next).not.toHaveBeenCalled();
});

const general = { autoprintKitchenTicket: false, webAutoprintKitchenTicket: null };

// A null for the web leaves the choice to the general setting; true there overrules it for ONLINE,
// but not for an order without a channel.
it.each([
  [null, 'ONLINE', true],
  [general, 'ONLINE', false],
  [{ ...general, webAutoprintKitchenTicket: true }, 'ONLINE', true],
  [{ ...general, webAutoprintKitchenTicket: true }, undefined, false],
  [{ qrAutoprintKitchenTicket: false }, 'QR', false],
  [{ kioskAutoprintKitchenTicket: false }, 'KIOSK', false],
] as const)(
  'with the settings %j, a kitchen ticket of %s prints by itself: %s',
  (settings, channel, prints) => {
    expect(shouldAutoprintForChannel(settings, channel)).toBe(prints);
  },
);
