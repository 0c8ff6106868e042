import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useErrorToast } from '@/core/errors/errorToast';
import { type Failure, failureOf } from '@/core/errors/failure';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { nameAmongBranches, useBranchSettings, useUpdateBranchSettings } from './branchQueries';
import type { BranchSettings } from './types';

/** The settings of the active branch, and a way to save some of them that tells how it went. */
export function useBranchSettingsPatch() {
  const client = useQueryClient();
  const branchId = useCurrentBranchId();
  const canEdit = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const settings = useBranchSettings(branchId);
  const update = useUpdateBranchSettings();
  const showError = useErrorToast();
  const { run, isRunning } = useOneAtATime();
  const [failure, setFailure] = useState<Failure | null>(null);

  async function send(patch: BranchSettings): Promise<boolean> {
    setFailure(null);
    if (!branchId) return false;
    try {
      await update.mutateAsync({ ...patch, branchId });
    } catch (error) {
      showError(error);
      setFailure(failureOf(error, { title: 'No se pudo guardar', log: false }));
      return false;
    }
    // On a phone nothing else says whose settings these are.
    const description = nameAmongBranches(client, branchId);
    addToast({ title: 'Ajustes guardados', description, color: 'success' });
    return true;
  }

  return {
    settings: settings.data,
    isLoading: settings.isLoading,
    // A form that is open stays open when a later reading fails.
    isError: settings.isLoadingError,
    refetch: settings.refetch,
    canEdit,
    save: async (patch: BranchSettings) => (await run(() => send(patch))) ?? false,
    isSaving: isRunning,
    failure,
  };
}
