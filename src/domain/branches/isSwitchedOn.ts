import type { BranchSettings, BranchSwitch } from './types';

/** In force until somebody switches them off; the others wait until somebody switches them on. */
const ON_UNTIL_SET: ReadonlySet<BranchSwitch> = new Set<BranchSwitch>([
  'relayPrintWhenNoPrinter',
  'autoprintReceiptOnPayment',
  'autoprintKitchenTicket',
  'printKitchenTicketOnCreate',
  'kdsSoundEnabled',
  'receiptShowTaxLine',
]);

/** What a switch shows: a branch that never decided goes by what is in force. */
export const isSwitchedOn = (settings: BranchSettings | undefined, key: BranchSwitch): boolean =>
  settings?.[key] ?? ON_UNTIL_SET.has(key);
