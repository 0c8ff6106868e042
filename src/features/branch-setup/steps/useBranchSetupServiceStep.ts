import { useQueryClient } from '@tanstack/react-query';
import { useRecordForm } from '@/core/forms/useRecordForm';
import {
  readBranchSettings,
  useBranchSettings,
  useUpdateBranchSettings,
} from '@/domain/branches/branchQueries';
import { useBranchSetupStatus } from '@/domain/branches/setup/branchSetupQueries';
import { useStepWrites } from '../useStepWrites';
import {
  type CompletionMode,
  hasKitchenPrinterConfigured,
  servedAs,
  serviceFields,
} from './serviceStep';

export type ServiceStepState = ReturnType<typeof useBranchSetupServiceStep>;

export function useBranchSetupServiceStep(branchId: string) {
  const client = useQueryClient();
  const { data: settings } = useBranchSettings(branchId);
  const { data: status } = useBranchSetupStatus(branchId);
  const update = useUpdateBranchSettings();
  const { fields: form, change, changes, reset } = useRecordForm(serviceFields(settings));

  /** Once a branch is at work, its kitchen keeps the screens or the paper that it works with. */
  function chooseCompletion(mode: CompletionMode) {
    // A new branch shows a way that nobody has chosen yet, and gets its screens with the tap.
    const isDecided = (changes.kdsEnabled ?? settings?.kdsEnabled) != null;
    if (isDecided && mode === form.posOrderCompletionMode) return;
    if (!status || status.setupCompletedAt) return change({ posOrderCompletionMode: mode });
    // Many are at work without ever having finished their set-up. What they chose before changes nothing.
    const { posOrderCompletionMode, kdsEnabled } = settings ?? {};
    const isStored = mode === posOrderCompletionMode && kdsEnabled != null;
    change(isStored ? { posOrderCompletionMode, kdsEnabled } : servedAs(mode));
  }

  const writes = useStepWrites(branchId);
  async function write() {
    const latest = await readBranchSettings(client, branchId);
    // The choice is proposed, and taken with the step. Switches nobody touched stay undecided.
    const { posOrderCompletionMode } = serviceFields(latest);
    await update.mutateAsync({ branchId, posOrderCompletionMode, ...changes });
    reset();
  }

  return {
    isLoading: !settings,
    hydrated: settings !== undefined,
    form,
    setField: change,
    chooseCompletion,
    hasKitchenPrinter: hasKitchenPrinterConfigured(settings),
    isSaving: writes.isSaving,
    save: async () => settings !== undefined && writes.send(write),
  };
}
