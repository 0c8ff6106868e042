import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { addToast } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { dismissToast } from '@/ui';
import { useBranchSettings } from './branchQueries';

/**
 * The server refuses everything in a deleted branch, and no screen could say why. Nobody is sent away:
 * it may have been a mistake, and there may be a cart waiting.
 */
export function useTellOfDeletion(branchId: string | null) {
  const client = useQueryClient();
  const { error, errorUpdatedAt, dataUpdatedAt } = useBranchSettings(branchId);
  const [deletedId, setDeletedId] = useState<string | null>(null);
  const isDeleted = extractErrorCode(error) === 'BRANCH_NOT_FOUND';
  const isKnown = branchId !== null && deletedId === branchId;
  const isBack = isKnown && !error && dataUpdatedAt > errorUpdatedAt;

  useEffect(() => {
    if (isDeleted) setDeletedId(branchId);
  }, [isDeleted, branchId]);

  // Once for all the readings that fail by it, and until somebody has seen it.
  useEffect(() => {
    if (!isKnown) return;
    const notice = addToast(BRANCH_DELETED);
    return () => dismissToast(notice);
  }, [isKnown]);

  useEffect(() => {
    if (!isBack) return;
    setDeletedId(null);
    addToast(BRANCH_RESTORED);
    void client.refetchQueries({ type: 'active', predicate: ({ state }) => state.error !== null });
  }, [client, isBack]);
}

const dedupeKey = 'branch-deleted';

const BRANCH_DELETED = {
  title: 'Eliminaron esta sucursal',
  description: 'No se puede vender en ella hasta que la restauren.',
  color: 'danger',
  timeout: 0,
  action: { label: 'Elegir otra', onPress: () => void changeBranch(null) },
  dedupeKey,
} as const;

const BRANCH_RESTORED = {
  title: 'Restauraron la sucursal',
  color: 'success',
  dedupeKey,
} as const;
