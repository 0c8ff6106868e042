/*
 * Runs the rule over a table of situations, each laid over a round that prints.
 */
import { shouldPrintRoundDeltaLocally } from './shouldPrintRoundDeltaLocally';

// An enabled station alone doesn't stop the print: without a default kitchen printer, the fourth
// row still expects true.
it.each([
  [{}, true],
  [{ hasKitchenPrinter: false }, false],
  [{ stationEnabled: true, settings: { defaultKitchenPrinterId: 'cocina' } }, false],
  [{ stationEnabled: true, settings: {} }, true],
  [{ settings: { autoprintKitchenTicket: false } }, false],
  [{ channel: 'QR', settings: { qrAutoprintKitchenTicket: false } }, false],
])('a round prints here with %j: %s', (situation, expected) => {
  const round = { hasKitchenPrinter: true, stationEnabled: false, channel: null, settings: null };
  expect(shouldPrintRoundDeltaLocally({ ...round, ...situation } as typeof round)).toBe(expected);
});
