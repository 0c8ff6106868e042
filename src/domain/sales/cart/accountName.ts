import { orderLabel } from '@/domain/orders/orderLabels';
import type { ActiveOrder } from './types';

type Round = {
  attachedOrder: NonNullable<ActiveOrder['attachedOrder']>;
  tableLabel: string | null;
};

/** What people call the account that a round goes to: they know its table, and hardly ever its number. */
export const accountName = ({ attachedOrder, tableLabel }: Round) =>
  tableLabel ? `la cuenta de la mesa ${tableLabel}` : `la cuenta ${orderLabel(attachedOrder)}`;
