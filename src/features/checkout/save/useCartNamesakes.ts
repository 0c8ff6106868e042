import { useState } from 'react';
import { canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { useNamesakes } from '@/domain/room/tables/useNamesakes';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useDividedIds } from '@/domain/sales/order-splits/splitQueries';

/** The unpaid accounts under the name that the cart's would have. */
export function useCartNamesakes() {
  const id = useActiveOrderStore(({ committedOfflineId }) => committedOfflineId);
  const orderName = useActiveOrderStore((cart) => cart.orderName);
  const place = useActiveOrderStore((cart) => (cart.attachedOrder ? undefined : cart.place));
  // One that joins an account has its table, and people still see what they have chosen from.
  const [tableId, setTableId] = useState(place?.tableId ?? null);
  if (place && place.tableId !== tableId) setTableId(place.tableId);
  const { accounts, atItsTable, unsent } = useNamesakes({ id, orderName, tableId });
  const dividedIds = useDividedIds([...accounts, ...atItsTable].map((account) => account.id));
  const isOpen = (account: PosOrder) => canAddItems(account.status) && !dividedIds.has(account.id);
  return {
    /**
     * Those that the cart may be for. Whoever sits at its table is meant before somebody of that name elsewhere. Where
     * others have an account there, too, the service may add to anybody's.
     */
    asked: (atItsTable.length > 0 ? atItsTable : accounts).filter(isOpen),
    /** They can take what is in the cart. */
    open: accounts.filter(isOpen),
    /** They were handed over, or are divided. */
    closed: accounts.filter((account) => !isOpen(account)),
    unsent,
  };
}
