import { onChangeBranch } from '@/core/session/changeBranch';
import { useActiveOrderStore } from './activeOrderStore';

/** Called once at start-up: a table belongs to its branch, while the lines go along to the next one. */
export function clearTableOnBranchChange() {
  onChangeBranch(() => useActiveOrderStore.getState().setTable(null));
}
