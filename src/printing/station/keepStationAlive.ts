import { appState } from '@/platform/appState';
import { foregroundService } from '@/platform/foregroundService';
import type { ForegroundNotice } from '@/platform/foregroundService/types';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { pause } from '../transport/pause';
import { isDraining, runDrainOnce } from './drainRunner';
import { isServiceRunning, setServiceRunning } from './listenerStatus';

const ROUND_MS = 45_000;

const NOTICE: ForegroundNotice = {
  title: 'Kova — escuchando pedidos',
  message: 'Los pedidos online se imprimen solos.',
  link: 'kovapos://settings/printers',
  color: '#22C55E',
};

/** Starting may wait for a person's permission, and must not end after the stop that follows it. */
const inTurn = (step: () => Promise<void>) => oneAfterAnother('print-station-service', step);

/**
 * Drains every 45 seconds, for what no event announced. With a foreground service also in the
 * background, where all timers of the app depend on its task. Answers how to end it.
 */
export function keepStationAlive(): () => void {
  const service = foregroundService;
  let isActive = true;
  let isServed = false;
  const timer = setInterval(() => !isServed && void runDrainOnce(), ROUND_MS);

  async function goRound(isRunning: () => boolean) {
    while (isActive && isRunning()) {
      await runDrainOnce();
      await pause(ROUND_MS);
    }
  }

  const serve = async () => {
    if (!service || !isActive || isServed) return;
    isServed = await service.start(NOTICE, goRound).then(
      () => true,
      () => false,
    );
    setServiceRunning(isServed && isActive);
  };
  void inTurn(serve);
  // The system refuses a service to an app that nobody looks at, and people change their permissions.
  const unsubscribe = appState.subscribe((isShown) => isShown && void inTurn(serve));

  return () => {
    isActive = false;
    clearInterval(timer);
    unsubscribe();
    setServiceRunning(false);
    if (service) void inTurn(service.stop);
  };
}

/**
 * Drains for a message that woke the app. The system soon freezes what goes on in the background without
 * a service, also in the middle of a ticket.
 */
export async function drainAwake(): Promise<void> {
  const drain = runDrainOnce();
  const serve = async () => {
    const isServed = isServiceRunning() || appState.isActive();
    if (!foregroundService || isServed || !isDraining()) return;
    await foregroundService.start(NOTICE, () => drain);
    await drain;
    await foregroundService.stop();
  };
  // Refused, the drain goes as far as it gets.
  await inTurn(serve).catch(() => undefined);
  await drain;
}
