import { showErrorToast } from '@/core/errors/errorToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useRefreshBranchSetup } from './useRefreshBranchSetup';

/** How the steps write: one thing at a time, and a failure is told. */
export function useStepWrites(branchId: string) {
  const refreshStatus = useRefreshBranchSetup(branchId);
  const { run, isRunning } = useOneAtATime();

  async function finish(write: () => Promise<unknown>) {
    try {
      await write();
    } catch (error) {
      showErrorToast(error);
      return false;
    }
    // The marks of the summary follow by themselves: nobody waits for them here.
    void refreshStatus();
    return true;
  }

  return {
    isSaving: isRunning,
    /** Answers whether it was written. */
    send: async (write: () => Promise<unknown>) => (await run(() => finish(write))) ?? false,
  };
}
