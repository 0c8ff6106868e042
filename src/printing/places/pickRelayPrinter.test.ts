/*
 * Runs pickRelayPrinter over small lists, for receipts and for kitchen tickets, and compares the
 * ids. Where no printer is active it returns null, which `?.id` turns into the undefined of the
 * last row.
 */
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { pickRelayPrinter } from './pickRelayPrinter';

/**
 * It is the default, yet switched off: being active must count before any preference does.
 */
const inactive = { id: 'inactive', isActive: false, isDefault: true };
const kitchen = { id: 'kitchen', isActive: true, printStation: 'COCINA' };
const till = { id: 'till', isActive: true, isDefault: true };
const spare = { id: 'spare', isActive: true };

it.each([
  ['receipts away from the kitchen', [inactive, kitchen, spare, till], 'till', 'kitchen'],
  ['all on the only printer', [inactive, kitchen], 'kitchen', 'kitchen'],
  ['the kitchen on the preferred one', [spare, till], 'till', 'till'],
  ['nowhere', [inactive], undefined, undefined],
])('prints %s', (_case, printers, receipt, ticket) => {
  const list = printers as Partial<BackendPrinter>[] as BackendPrinter[];
  expect(pickRelayPrinter(list, 'receipt')?.id).toBe(receipt);
  expect(pickRelayPrinter(list, 'kitchen')?.id).toBe(ticket);
});
