import { appState } from '@/platform/appState';
import { foregroundService } from '@/platform/foregroundService';
import type { ForegroundNotice } from '@/platform/foregroundService/types';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { pause } from '../transport/pause';
import { runDrainOnce } from './drainRunner';
import { setServiceRunning } from './listenerStatus';

/** A till waits 20 seconds for the kitchen before it prints by itself, also while the screen there is dark. */
const ROUND_MS = 15_000;

const NOTICE: ForegroundNotice = {
  title: 'Kova — escuchando pedidos',
  message: 'Los pedidos online se imprimen solos.',
  link: 'kovapos://settings/printers',
  color: '#22C55E',
};

/** Starting may wait for a person's permission, and must not end after the stop that follows it. */
const inTurn = (step: () => Promise<void>) => oneAfterAnother('print-station-service', step);

export type LivingStation = {
  /** Starts the foreground service where it doesn't run yet. Answers whether it runs now. */
  serve: () => Promise<boolean>;
  end: () => void;
  hasEnded: Promise<void>;
};

/**
 * Drains every 15 seconds, for what no event announced. With a foreground service also in the background, where
 * all timers of the app depend on its task.
 */
export function keepStationAlive(): LivingStation {
  const service = foregroundService;
  let isActive = true;
  let isServed = false;
  let tellEnd = () => {};
  const hasEnded = new Promise<void>((resolve) => {
    tellEnd = resolve;
  });
  const timer = setInterval(() => !isServed && void runDrainOnce(), ROUND_MS);

  async function goRound(isRunning: () => boolean) {
    while (isActive && isRunning()) {
      await runDrainOnce();
      await pause(ROUND_MS);
    }
  }

  async function start() {
    if (!service || !isActive || isServed) return;
    isServed = await service.start(NOTICE, goRound).then(
      () => true,
      () => false,
    );
    setServiceRunning(isServed && isActive);
  }
  const serve = async () => {
    await inTurn(start);
    return isServed;
  };
  void serve();
  // The system refuses a service to an app that nobody looks at, and people change their permissions.
  const unsubscribe = appState.subscribe((isShown) => isShown && void serve());

  return {
    serve,
    hasEnded,
    end() {
      isActive = false;
      tellEnd();
      clearInterval(timer);
      unsubscribe();
      setServiceRunning(false);
      if (service) void inTurn(service.stop);
    },
  };
}
