/*
 * Lists the statuses in which an order can be received, sent or cancelled; a status missing from a
 * set rules that step out.
 */
import type { PurchaseOrderStatus } from '@/domain/stock/purchases/types';

export const canReceiveStatus: ReadonlySet<PurchaseOrderStatus> = new Set([
  'APPROVED',
  'SENT',
  'CONFIRMED',
  'PARTIALLY_RECEIVED',
]);

/**
 * SENT is in the set too, so an order that has been sent still qualifies.
 */
export const canSendStatus: ReadonlySet<PurchaseOrderStatus> = new Set(['APPROVED', 'SENT']);

export const canCancelStatus: ReadonlySet<PurchaseOrderStatus> = new Set([
  'DRAFT',
  'APPROVED',
  'SENT',
  'CONFIRMED',
]);
