import { withOrderNote } from '@/domain/orders/dishWishes';
import { useActiveOrderStore } from './activeOrderStore';

/**
 * `change` gives the cart another account, which starts it anew. What was picked goes there, with its approved prices, and
 * with what was said of all of it: an account that others have opened has a note of its own, or none.
 */
export function takeLinesAlong(change: () => void) {
  const { items, notes, filledBy, overridePriceApprovalToken } = useActiveOrderStore.getState();
  change();
  useActiveOrderStore.setState({
    items: items.map((line) => withOrderNote(line, notes)),
    filledBy,
    overridePriceApprovalToken,
  });
}
