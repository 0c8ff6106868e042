import {
  useAdjustInventoryItem,
  useCountInventoryItem,
} from '@/domain/stock/inventory/inventoryWrites';

type StockChange = {
  /** "count" says how much there is, "adjust" how much comes or goes. */
  mode: 'adjust' | 'count';
  type: 'MANUAL_ADJUSTMENT' | 'WASTE_WRITE_OFF';
  /** A decimal text; with "-" what goes. */
  amount: string;
  notes?: string;
  attempt: string;
};

export function useAdjustItem(itemId: string) {
  const { mutateAsync: adjust } = useAdjustInventoryItem(itemId);
  const { mutateAsync: count } = useCountInventoryItem(itemId);
  return ({ mode, type, amount, ...movement }: StockChange): Promise<unknown> =>
    mode === 'count'
      ? count({ ...movement, counted: amount })
      : adjust({ ...movement, delta: amount, type });
}
