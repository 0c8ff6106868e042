import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';

type Account = Pick<PosOrder, 'id' | 'orderNumber'> & Partial<Pick<PosOrder, 'orderName'>>;

type Round = {
  attachedOrder: Account;
  tableLabel: string | null;
};

/** People look for its table or its guest. The number tells two accounts of one name apart. */
export const accountTitle = (account: Account, tableLabel?: string | null) =>
  [orderLabel(account), tableLabel && `Mesa ${tableLabel}`, account.orderName]
    .filter(Boolean)
    .join(' · ');

/** What people call the account that a round goes to. Its guests may have left their table to others. */
export const accountName = ({ attachedOrder, tableLabel }: Round) =>
  tableLabel
    ? [`la cuenta de la mesa ${tableLabel}`, attachedOrder.orderName].filter(Boolean).join(' · ')
    : `la cuenta ${accountTitle(attachedOrder)}`;
