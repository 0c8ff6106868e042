import { clearCatalogCache } from '@/core/cache/catalogCache';
import { queryClient } from '@/core/cache/queryClient';
import { forgetDockPrefs } from '@/core/navigation/dockPrefs';
import { onClearUser } from './clearUserHooks';

type HigherLayers = {
  disconnectSocket: () => void;
  dismissQuestions: () => void;
  forgetActiveTill: () => void;
  resetShellState: () => void;
};

/** Called once at start-up, so that the next user of the device starts from nothing. */
export function registerSignOutCleanUp({
  disconnectSocket,
  dismissQuestions,
  forgetActiveTill,
  resetShellState,
}: HigherLayers) {
  onClearUser(() => {
    disconnectSocket();
    dismissQuestions();
    forgetActiveTill();
    queryClient.clear();
    clearCatalogCache();
    resetShellState();
    forgetDockPrefs();
  });
}
