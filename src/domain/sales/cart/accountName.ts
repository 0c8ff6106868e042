import { orderLabel } from '@/domain/orders/orderLabels';
import type { ActiveOrder } from './types';

type Round = { attachedOrder: NonNullable<ActiveOrder['attachedOrder']> } & Pick<
  ActiveOrder,
  'tableLabel'
>;

/** What people call the account that a round goes to: most know its table, not its number. */
export const accountName = ({ attachedOrder, tableLabel }: Round) =>
  [`la cuenta ${orderLabel(attachedOrder)}`, tableLabel && `de la mesa ${tableLabel}`]
    .filter(Boolean)
    .join(' ');
