import { useActiveOrderStore } from './activeOrderStore';
import { type Line, linesAddedSince } from './linesLeft';

/** Leaves in the cart what was added after these lines were sent. Without any, it is the next customer's. */
export function takeFromCart(sent: readonly Line[]) {
  const { items, clearOrder } = useActiveOrderStore.getState();
  const left = linesAddedSince(sent, items);
  if (left.length === 0) return clearOrder();
  // Approvals were good for one request.
  useActiveOrderStore.setState({
    items: left,
    discount: null,
    committedOfflineId: null,
    overridePriceApprovalToken: null,
  });
}
