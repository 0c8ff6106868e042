import type { DishWishes } from './dishWishes';
import type { PosOrder, PosOrderItem, PosOrderItemOption } from './types';
import type { Whole } from './Whole';

export type PrintedItem = Pick<
  PosOrderItem,
  'productNameSnapshot' | 'variantNameSnapshot' | 'measureQuantity' | 'measureUnit'
>;
export type PrintedOption = Pick<
  PosOrderItemOption,
  'optionNameSnapshot' | 'label' | 'quantity' | 'isRemoval'
> &
  Partial<Pick<PosOrderItemOption, 'modifierOptionId'>>;

export type PrintedDish = PrintedItem &
  Partial<DishWishes> &
  Pick<PosOrderItem, 'quantity' | 'unitPrice' | 'lineTotal' | 'ticketPriority' | 'components'> &
  Partial<Pick<PosOrderItem, 'id' | 'productId' | 'printStation'>> & {
    options: (PrintedOption &
      Pick<PosOrderItemOption, 'unitPrice' | 'lineTotal' | 'ticketPriority'>)[];
  };

/** What tickets say of the order that their dishes belong to, also where they name only some of them. */
export type PrintedAccount = Pick<PosOrder, 'id' | 'orderNumber' | 'orderName' | 'notes'> &
  // Optional, like all that is added here: tickets wait on the device, and may be older than a field.
  Partial<Pick<PosOrder, 'status' | 'channel' | 'qrToken' | 'tableId' | 'deliveryAddress'>> & {
    diningMode?: string | null;
  };

/** What was sold in one go. */
type PrintedSale = Pick<
  PosOrder,
  | 'createdAt'
  | 'subtotal'
  | 'discountTotal'
  | 'taxTotal'
  | 'depositTotal'
  | 'total'
  | 'taxModeSnapshot'
> &
  Partial<Pick<PosOrder, 'amountPaid' | 'paidOnWeb' | 'updatedAt'>> & {
    /** By which the device that sold it knows it. */
    offlineId?: string | null;
    /** How it was paid, while only this device knows. Amounts are without the tip. */
    paid?: {
      payments: readonly { paymentMethodId: string; amount: number; tip?: number }[];
      change: number;
    };
    items: PrintedDish[];
  };

/** What tickets show of an order. An offline sale and a part of an order are printed from such records, too. */
export type PrintedOrder = PrintedAccount & PrintedSale;

/** What was sold, under the order that it belongs to. Papers are made of this, or of the service's own record. */
export const printedOrder = <Sold extends PrintedSale>(
  account: Whole<PrintedAccount>,
  sold: Sold,
): Sold & Whole<PrintedAccount> => ({ ...sold, ...account });

/** Of an order that the service has. */
export const printedAccount = (order: PosOrder): Whole<PrintedAccount> => ({
  id: order.id,
  status: order.status,
  channel: order.channel,
  orderNumber: order.orderNumber,
  orderName: order.orderName,
  qrToken: order.qrToken,
  diningMode: order.diningMode,
  tableId: order.tableId,
  deliveryAddress: order.deliveryAddress,
  notes: order.notes,
});
