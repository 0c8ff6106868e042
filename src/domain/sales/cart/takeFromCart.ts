import { randomId } from '@/core/offline-ids/offlineIds';
import { useActiveOrderStore } from './activeOrderStore';
import { type Line, linesLeft } from './linesLeft';

/** Leaves in the cart what was added after these lines were sent. */
export function takeFromCart(sent: readonly Line[]) {
  const { items, clearOrder } = useActiveOrderStore.getState();
  // Under their old ids, the next charge would take them for lines that were sent before.
  const left = linesLeft(items, sent).map((line) => ({ ...line, localId: randomId() }));
  if (left.length === 0) return clearOrder();
  useActiveOrderStore.setState({
    items: left,
    discount: null,
    committedOfflineId: null,
    overridePriceApprovalToken: null,
  });
}
