import { create } from 'zustand';
import { steadyNow } from '@/core/dates/deviceClock';
import { appState } from '@/platform/appState';
import { updateService } from '@/platform/updates';
import { letGoOfAllPrinters } from '@/printing/transport/transportRegistry';

export const CHECK_THROTTLE_MS = 15 * 60_000;

type OtaState = {
  status: 'idle' | 'checking' | 'downloading' | 'pending' | 'error';
  /** When the last check that came to an end began; 0 before the first one. */
  lastCheckedAt: number;
  error?: string;
};

const BUSY: readonly OtaState['status'][] = ['checking', 'downloading', 'pending'];

/** The newer code of the app that its update service brings while the app runs. */
export const useOta = create<OtaState>()(() => ({ status: 'idle', lastCheckedAt: 0 }));

export const shouldCheck = ({
  enabled,
  status,
  lastCheckedAt,
  now,
}: Pick<OtaState, 'status' | 'lastCheckedAt'> & { enabled: boolean; now: number }) =>
  enabled && !BUSY.includes(status) && now - lastCheckedAt >= CHECK_THROTTLE_MS;

/** Checks now, and whenever the app comes to the foreground. Answers how to stop. */
export function startOtaWatcher(): () => void {
  const check = () => {
    const now = steadyNow();
    if (shouldCheck({ ...useOta.getState(), enabled: updateService.isEnabled, now })) {
      void checkForUpdate(now);
    }
  };
  check();
  return appState.subscribe((isActive) => {
    if (isActive) check();
  });
}

/** For a button: it doesn't wait for the next automatic check. */
export async function checkNow() {
  if (updateService.isEnabled) await checkForUpdate(steadyNow());
}

/** Starts the app again on the downloaded code; rejects when that can't be done. */
export async function applyUpdate() {
  await letGoOfAllPrinters();
  await updateService.reload();
}

export function runningUpdateLabel() {
  if (!updateService.isEnabled) return 'desarrollo';
  if (updateService.isEmbeddedLaunch) return 'instalada con la app';
  return updateService.updateId?.slice(0, 8) || 'desconocida';
}

async function checkForUpdate(lastCheckedAt: number) {
  useOta.setState({ status: 'checking' });
  try {
    if (!(await updateService.isUpdateAvailable())) {
      useOta.setState({ status: 'idle', lastCheckedAt });
      return;
    }
    useOta.setState({ status: 'downloading' });
    await updateService.download();
    useOta.setState({ status: 'pending', lastCheckedAt });
  } catch (failure) {
    const error = failure instanceof Error ? failure.message : String(failure);
    useOta.setState({ status: 'error', lastCheckedAt, error });
  }
}
