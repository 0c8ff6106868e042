import { useState } from 'react';
import { useInventoryItem } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';

type Picked = Pick<InventoryItem, 'id'> & Partial<InventoryItem>;

const isWhole = (picked: Picked | null): picked is InventoryItem => picked?.name !== undefined;

/** The item that a screen is about. Its stock is that of now, not that of the list it was picked from. */
export function usePickedItem(openedId?: string) {
  const [picked, pick] = useState<Picked | null>(openedId ? { id: openedId } : null);
  const { data } = useInventoryItem(picked?.id ?? '');
  return {
    item: data ?? (isWhole(picked) ? picked : null),
    pick,
    clear: () => pick(null),
  };
}
