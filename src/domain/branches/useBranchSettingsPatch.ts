import { errorText } from '@/core/errors/errorText';
import { useErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings, useUpdateBranchSettings } from './branchQueries';
import type { BranchSettings } from './types';

/** The settings of the active branch, and a way to save some of them that tells how it went. */
export function useBranchSettingsPatch() {
  const branchId = useCurrentBranchId();
  const canEdit = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const settings = useBranchSettings(branchId);
  const update = useUpdateBranchSettings();
  const showError = useErrorToast();

  async function save(patch: BranchSettings): Promise<boolean> {
    if (!branchId) return false;
    try {
      await update.mutateAsync({ ...patch, branchId });
    } catch (error) {
      showError(error);
      return false;
    }
    addToast({ title: 'Ajustes guardados', color: 'success' });
    return true;
  }

  return {
    settings: settings.data,
    isLoading: settings.isLoading,
    // A later reading that fails closes no form.
    isError: settings.isLoadingError,
    refetch: settings.refetch,
    canEdit,
    save,
    isSaving: update.isPending,
    errorMessage: update.error && errorText(update.error, { log: false }),
  };
}
