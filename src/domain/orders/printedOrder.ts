import type { PosOrder, PosOrderItem, PosOrderItemOption } from './types';

export type PrintedItem = Pick<
  PosOrderItem,
  'productNameSnapshot' | 'variantNameSnapshot' | 'measureQuantity' | 'measureUnit'
>;
export type PrintedOption = Pick<
  PosOrderItemOption,
  'optionNameSnapshot' | 'label' | 'quantity' | 'isRemoval'
> &
  Partial<Pick<PosOrderItemOption, 'modifierOptionId'>>;

/** What tickets show of an order. An offline sale and a part of an order are printed from such records, too. */
export type PrintedOrder = Pick<
  PosOrder,
  | 'id'
  | 'orderNumber'
  | 'orderName'
  | 'createdAt'
  | 'subtotal'
  | 'discountTotal'
  | 'taxTotal'
  | 'depositTotal'
  | 'total'
  | 'taxModeSnapshot'
  | 'qrToken'
  | 'deliveryAddress'
  | 'notes'
> &
  Partial<Pick<PosOrder, 'status' | 'channel' | 'amountPaid' | 'updatedAt'>> & {
    /** By which the device that sold it knows it. */
    offlineId?: string | null;
    /** How it was paid, while only this device knows. Amounts are without the tip. */
    paid?: {
      payments: readonly { paymentMethodId: string; amount: number; tip?: number }[];
      change: number;
    };
    diningMode?: string | null;
    tableId?: string | null;
    items: (PrintedItem &
      Pick<
        PosOrderItem,
        'quantity' | 'unitPrice' | 'lineTotal' | 'ticketPriority' | 'notes' | 'components'
      > &
      Partial<Pick<PosOrderItem, 'id' | 'productId' | 'printStation'>> & {
        options: (PrintedOption &
          Pick<PosOrderItemOption, 'unitPrice' | 'lineTotal' | 'ticketPriority'>)[];
      })[];
  };
