import { changeCatalog } from '@/core/cache/branchCatalogs';
import { isCatalogQuery } from '@/core/cache/catalogShelves';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from './currentUserStore';
import { tellOfWait } from './tellOfWait';

/** Gets the branch that comes next. */
type ChangeBranchHook = (branchId: string | null) => void;

const hooks: ChangeBranchHook[] = [];

/**
 * What belongs to one branch and must not follow the user into another. Register at start-up: a store
 * that loads only with its screen would miss a change made before.
 */
export function onChangeBranch(hook: ChangeBranchHook) {
  hooks.push(hook);
}

const atWork = new Set<Promise<unknown>>();

/** Holds a change of branch back until this is done: all its requests have to go to the same branch. */
export function keepBranchFor<Answer>(work: Promise<Answer>): Promise<Answer> {
  atWork.add(work);
  return work.finally(() => atWork.delete(work));
}

/** Resolves when what was under way is done, a charge among others, however it ended. */
export const branchWorkDone = () => Promise.allSettled(atWork);

/**
 * Moves the whole app to another branch, and resolves when the screens in use show its data. Without a
 * branch the guards lead to the choice of one.
 */
export async function changeBranch(branchId: string | null): Promise<void> {
  if (atWork.size > 0) await tellOfWait(branchWorkDone(), 'Después se cambia de sucursal.');
  const { activeBranchId, setActiveBranch } = useCurrentUserStore.getState();
  if (branchId === activeBranchId) return;
  for (const hook of hooks) hook(branchId);
  // A read on its way would be taken for the new branch's answer.
  const stopped = queryClient.cancelQueries();
  changeCatalog(queryClient, activeBranchId, branchId);
  setActiveBranch(branchId);
  await stopped;
  // Lists that no screen shows now would open with the old branch's rows. What is known of this branch's catalogue
  // stays: without a network there is nothing else to sell from.
  queryClient.removeQueries({
    predicate: (query) => query.getObserversCount() === 0 && !isCatalogQuery(query),
  });
  await queryClient.invalidateQueries();
}
