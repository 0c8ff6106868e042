import { steadyNow } from '@/core/dates/deviceClock';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { printFailureText } from '../printFailureText';
import { pause } from '../transport/pause';
import { type DrainTarget, toDrainTargets } from './drainTargets';
import { recordListenerError, setListenerPhase } from './listenerStatus';
import { sellersTurn } from './sellersTurn';
import { stationModeSnapshot } from './stationMode';
import { unheardClaims } from './unheardClaims';

/** Signing out waits for a ticket, but not for a printer that doesn't answer. */
const LAST_TICKET_MS = 5_000;

let running: Promise<void> | null = null;
let next: readonly DrainTarget[] | null = null;
let isEnding = false;
let lookAgain: ReturnType<typeof setTimeout> | undefined;
onClearUser(() => clearTimeout(lookAgain));

/** Prints what waits for this device, if it is a station. */
export const runDrainOnce = () => drainNow(stationTargets());

/**
 * Prints what waits for the given printers. Two drains never overlap: one that is asked for meanwhile
 * follows, as the running one may have read its jobs before the new ones came. Resolves after both.
 */
export function drainNow(targets: readonly DrainTarget[]): Promise<void> {
  if (targets.length === 0 || !tokenStore.getAccessToken()) return Promise.resolve();
  next = targets;
  running ??= drainWhileAsked();
  return running;
}

/**
 * Ends with the ticket under way, and leaves the others in the queue. For signing out: afterwards
 * nobody could report that it came out, and people would print it again.
 */
export async function endDrain(): Promise<void> {
  if (!running) return;
  isEnding = true;
  await Promise.race([running, pause(LAST_TICKET_MS)]);
}

async function drainWhileAsked() {
  setListenerPhase('draining');
  let targets: readonly DrainTarget[] = [];
  do {
    targets = next ?? [];
    next = null;
    if (await drain(targets)) next ??= targets;
  } while (next && !isEnding);
  if (!isEnding) drainWhenDue(targets);
  running = null;
  isEnding = false;
  setListenerPhase(stationModeSnapshot().enabled ? 'listening' : 'off');
}

/** A cook waits for what this station was given without hearing so, and for what it has left to others. */
function drainWhenDue(targets: readonly DrainTarget[]) {
  clearTimeout(lookAgain);
  const times = [unheardClaims.nextDueAt(), sellersTurn.nextEndAt()].filter((at) => at !== null);
  if (times.length === 0) return;
  lookAgain = setTimeout(() => void drainNow(targets), Math.min(...times) - steadyNow());
}

/** Answers whether there is more of what came out. */
async function drain(targets: readonly DrainTarget[]): Promise<boolean> {
  try {
    // Only stations need the code that prints, so the app starts without it.
    const [{ drainPrintQueue }, { stationServices }, { divideForCooks }] = await Promise.all([
      import('./drainPrintQueue'),
      import('./stationServices'),
      import('./divideForCooks'),
    ]);
    const { activeBranchId } = useCurrentUserStore.getState();
    void divideForCooks(targets, activeBranchId).catch(() => undefined);
    const services = stationServices(activeBranchId);
    const { printed, left } = await drainPrintQueue(targets, { ...services, mayPrintOn });
    return printed > 0 && left > 0;
  } catch (error) {
    recordListenerError(printFailureText(error));
    return false;
  }
}

/** People also take a printer off because tickets come out in the wrong place. */
const mayPrintOn = ({ printerId, printer }: DrainTarget) =>
  !isEnding &&
  // Even a try would take the printer from the devices that go on working.
  tokenStore.getAccessToken() !== null &&
  useThermalPrinters
    .getState()
    .printers.some((one) => one.deviceId === printer.deviceId && one.printerId === printerId);

function stationTargets(): DrainTarget[] {
  const { enabled, hydrated } = stationModeSnapshot();
  return enabled && hydrated ? toDrainTargets(useThermalPrinters.getState().printers) : [];
}
