import { useState } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useBranchSetupStatus,
  useCompleteBranchSetup,
} from '@/domain/branches/setup/branchSetupQueries';
import {
  BRANCH_SETUP_STEPS,
  resolveProgress,
  resolveResumeStep,
  resolveSteps,
  stepIndex,
} from '@/domain/branches/setup/branchSetupSteps';
import { useRefreshBranchSetup } from './useRefreshBranchSetup';

const LAST_INDEX = BRANCH_SETUP_STEPS.length - 1;

export type BranchSetupWizard = ReturnType<typeof useBranchSetupWizard>;

/** Where in the set-up of a branch somebody stands. Moving about writes nothing. */
export function useBranchSetupWizard(branchId: string, initialStep?: string) {
  const query = useBranchSetupStatus(branchId);
  const complete = useCompleteBranchSetup();
  const refreshStatus = useRefreshBranchSetup(branchId);
  const { run, isRunning: isFinishing } = useOneAtATime();
  const [chosenKey, goTo] = useState(initialStep);

  const status = query.data;
  // Where it goes on is decided once: what is done meanwhile moves nobody.
  if (chosenKey === undefined && status) goTo(resolveResumeStep(status));

  const steps = resolveSteps(status);
  const currentIndex = Math.max(0, stepIndex(chosenKey ?? ''));
  const step = steps[currentIndex] ?? steps[0];
  if (!step) throw new Error('The set-up has no steps.');
  const move = (by: 1 | -1) =>
    goTo(steps[Math.min(LAST_INDEX, Math.max(0, currentIndex + by))]?.key);

  async function finish() {
    try {
      await complete.mutateAsync(branchId);
      return true;
    } catch (error) {
      showErrorToast(error);
      return false;
    }
  }

  return {
    branchId,
    status,
    isLoading: !status && !query.isError,
    // A later reading that fails closes no step.
    isError: query.isLoadingError,
    refetch: query.refetch,
    steps,
    step,
    stepKey: step.key,
    currentIndex,
    isFirst: currentIndex === 0,
    isLast: currentIndex === LAST_INDEX,
    progress: resolveProgress(status),
    goTo: (key: string) => goTo(key),
    goNext: () => move(1),
    goBack: () => move(-1),
    refreshStatus,
    /** Answers whether the server knows that the set-up is finished. */
    finish: async () => (await run(finish)) ?? false,
    isFinishing,
  };
}
