import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { printFailureText } from '../printFailureText';
import { type DrainTarget, toDrainTargets } from './drainTargets';
import { recordListenerError, setListenerPhase } from './listenerStatus';
import { stationModeSnapshot } from './stationMode';

let isRunning = false;

export const isDraining = () => isRunning;

/** Prints what waits for this device, if it is a station. */
export const runDrainOnce = () => drainNow(stationTargets());

/** The same for printers that were chosen. While a drain runs, others are dropped, not queued. */
export async function drainNow(targets: readonly DrainTarget[]): Promise<void> {
  if (isRunning || targets.length === 0 || !tokenStore.getAccessToken()) return;
  isRunning = true;
  setListenerPhase('draining');
  try {
    // Only stations need the code that prints, so the app starts without it.
    const [{ drainPrintQueue }, { stationServices }] = await Promise.all([
      import('./drainPrintQueue'),
      import('./stationServices'),
    ]);
    await drainPrintQueue(targets, stationServices(useCurrentUserStore.getState().activeBranchId));
  } catch (error) {
    recordListenerError(printFailureText(error));
  } finally {
    isRunning = false;
    setListenerPhase(stationModeSnapshot().enabled ? 'listening' : 'off');
  }
}

function stationTargets(): DrainTarget[] {
  const { enabled, hydrated } = stationModeSnapshot();
  return enabled && hydrated ? toDrainTargets(useThermalPrinters.getState().printers) : [];
}
