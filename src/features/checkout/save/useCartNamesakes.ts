import { canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { useNamesakes } from '@/domain/room/tables/useNamesakes';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useDividedIds } from '@/domain/sales/order-splits/splitQueries';

/** The unpaid accounts under the name that the cart's would have. */
export function useCartNamesakes() {
  const id = useActiveOrderStore(({ committedOfflineId }) => committedOfflineId);
  const orderName = useActiveOrderStore((cart) => cart.orderName);
  // One that joins an account has its table, and people still see what they have chosen from.
  const tableId = useActiveOrderStore((cart) => (cart.attachedOrder ? null : cart.place.tableId));
  const { accounts, unsent } = useNamesakes({ id, orderName, tableId });
  const dividedIds = useDividedIds(accounts.map((account) => account.id));
  const isOpen = (account: PosOrder) => canAddItems(account.status) && !dividedIds.has(account.id);
  return {
    /** They can take what is in the cart. */
    open: accounts.filter(isOpen),
    /** They were handed over, or are divided. */
    closed: accounts.filter((account) => !isOpen(account)),
    unsent,
  };
}
