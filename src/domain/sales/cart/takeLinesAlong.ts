import { withOrderNote } from '@/domain/orders/dishWishes';
import { useActiveOrderStore } from './activeOrderStore';
import { typedNote } from './typedNote';

/**
 * `change` gives the cart another account, which starts it anew. What was picked goes there, with its approved prices, and
 * with what was said of all of it: an account that others have opened has a note of its own, or none. `tableId` is that
 * of the account.
 */
export function takeLinesAlong(change: () => void, tableId: string | null = null) {
  const cart = useActiveOrderStore.getState();
  const { items, place, filledBy, overridePriceApprovalToken } = cart;
  const note = tableId === place.tableId ? cart.notes : typedNote(cart);
  change();
  useActiveOrderStore.setState({
    items: items.map((line) => withOrderNote(line, note)),
    filledBy,
    overridePriceApprovalToken,
  });
}
