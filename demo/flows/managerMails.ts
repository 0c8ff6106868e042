import { Decimal } from 'decimal.js';
import type { BranchSwitch } from '@/domain/branches/types';
import type { InventoryItem } from '../records/stock';
import { rowsOf, type State } from '../state';

const SUBJECTS = {
  notifyManagerOnLargeDiscount: 'Descuento grande',
  notifyManagerOnLowStock: 'Stock bajo',
  notifyManagerOnSessionDiff: 'Diferencia de caja',
  notifyManagerOnFailedDte: 'Boleta fallida',
} as const satisfies Partial<Record<BranchSwitch, string>>;

/** Writes to the address that a branch has given for it, if it wants to hear of such things. */
export function tellManager(
  { branches, mails }: State,
  branchId: string,
  cause: keyof typeof SUBJECTS,
  text: string,
): void {
  const settings = branches.get(branchId)?.settings;
  if (!settings?.notifyEmail || !settings[cause]) return;
  mails.push({ to: settings.notifyEmail, subject: SUBJECTS[cause], text });
}

/** Once, when the stock falls to its minimum. The branches of a business share it. */
export function tellOfLowStock(state: State, item: InventoryItem, before: string): void {
  const { tenantId, name, reorderPoint, quantityOnHand } = item;
  if (reorderPoint === null || new Decimal(before).lessThanOrEqualTo(reorderPoint)) return;
  if (new Decimal(quantityOnHand).greaterThan(reorderPoint)) return;
  for (const { id } of rowsOf(state.branches, tenantId)) {
    tellManager(state, id, 'notifyManagerOnLowStock', name);
  }
}
