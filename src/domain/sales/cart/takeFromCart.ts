import { useActiveOrderStore } from './activeOrderStore';
import { type Line, linesAddedSince } from './linesLeft';

/** Leaves in the cart what was added after these lines were sent. `end` is for a cart without any. */
export function takeFromCart(
  sent: readonly Line[],
  end = useActiveOrderStore.getState().clearOrder,
) {
  const left = linesAddedSince(sent, useActiveOrderStore.getState().items);
  if (left.length === 0) return end();
  // Approvals were good for one request.
  useActiveOrderStore.setState({
    items: left,
    discount: null,
    committedOfflineId: null,
    overridePriceApprovalToken: null,
  });
}
