import type { BranchSettings, BranchSwitch } from './types';

/** In force until somebody switches them off; the others wait until somebody switches them on. */
const ON_UNTIL_SET: ReadonlySet<BranchSwitch> = new Set<BranchSwitch>([
  'relayPrintWhenNoPrinter',
  'allowCrossCashierSettlement',
  'allowWaiterCharge',
  'autoprintReceiptOnPayment',
  'autoprintKitchenTicket',
  'printKitchenTicketOnCreate',
  'kdsSoundEnabled',
  'receiptShowTaxLine',
]);

/** What a switch shows, and what everybody goes by: a branch that never decided has what is in force. */
export const isSwitchedOn = (
  settings: BranchSettings | null | undefined,
  key: BranchSwitch,
): boolean => settings?.[key] ?? ON_UNTIL_SET.has(key);
