import { useActiveOrderStore } from './activeOrderStore';
import { type Line, linesAddedSince } from './linesLeft';

/** Leaves in the cart what was added after these lines were sent. */
export function takeFromCart(sent: readonly Line[]) {
  const { items, clearOrder } = useActiveOrderStore.getState();
  const left = linesAddedSince(sent, items);
  if (left.length === 0) return clearOrder();
  useActiveOrderStore.setState({
    items: left,
    discount: null,
    committedOfflineId: null,
    overridePriceApprovalToken: null,
  });
}
