import { onChangeBranch } from '@/core/session/changeBranch';
import { useActiveOrderStore } from './activeOrderStore';

/**
 * Called once at start-up: the lines of a cart go along to the next branch, while the table, the open
 * account and what a manager has allowed belong to this one.
 */
export function leaveBranchBehind() {
  onChangeBranch(() => {
    const { attachedOrder, setTable, dropApprovals } = useActiveOrderStore.getState();
    setTable(null);
    dropApprovals();
    if (attachedOrder)
      useActiveOrderStore.setState({ attachedOrder: null, committedOfflineId: null });
  });
}
