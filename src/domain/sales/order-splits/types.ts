import type { ServerAmount } from '@/domain/orders/types';

/** One part of an order that was divided by its items, to be charged on its own. */
export type OrderSplit = {
  id: string;
  label: string;
  itemIds: string[];
  total: ServerAmount;
  status: 'PENDING' | 'PAID' | 'CANCELLED';
};

/** A part as the server takes it. */
export type SplitDefinition = Pick<OrderSplit, 'label' | 'itemIds'>;

/** A part that is still being drawn on the device. */
export type SplitPart = { localId: string; label: string };

/** The local id of each line's part, by the line's id. Lines without a part are missing. */
export type SplitAssignment = Readonly<Record<string, string>>;
