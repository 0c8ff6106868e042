import { string } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import type { QueuedSale } from '../storage/queuedSale';

/** When people charged what reached the service only later, by the orders' ids there. */
const { useNotes, noteFirst } = createDeviceNotes({
  name: 'kova-late-charges',
  field: 'chargedAt',
  value: string(),
});

/**
 * The service dates an order and its payment when they arrive. To what was ordered at its table since the charge, and is
 * paid later, they would look like those of other guests.
 */
export async function noteLateCharge({ order, payments, createdAt }: QueuedSale, orderId?: string) {
  if (!orderId || !order?.tableId || payments.length === 0) return;
  if (useNotes.getState().chargedAt[orderId] !== createdAt) await noteFirst(orderId, createdAt);
}

/** Whether this device had charged an account before a sale was made. */
export function wasChargedBefore(accountId: string, { createdAt }: QueuedSale): boolean {
  const chargedAt = useNotes.getState().chargedAt[accountId];
  return chargedAt !== undefined && chargedAt <= createdAt;
}
