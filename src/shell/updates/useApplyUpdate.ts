/*
 * Runs `applyUpdate` for a button and turns its rejection into a toast. The toast shows the
 * error's own message, or advice to reopen the app when there is none.
 */
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { applyUpdate } from './otaUpdates';

/** For a button that starts the app again on its newer code. */
export function useApplyUpdate() {
  const { run, isRunning } = useOneAtATime();

  async function apply() {
    try {
      await applyUpdate();
    } catch (error) {
      addToast({
        color: 'danger',
        title: 'No se pudo aplicar la actualización',
        description: (error instanceof Error && error.message) || 'Cerrá y volvé a abrir la app.',
      });
    }
  }

  return { apply: () => void run(apply), isApplying: isRunning };
}
