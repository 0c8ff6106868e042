import { foregroundService } from '@/platform/foregroundService';
import type { ForegroundNotice } from '@/platform/foregroundService/types';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { pause } from '../transport/pause';
import { runDrainOnce } from './drainRunner';
import { setServiceRunning } from './listenerStatus';

const ROUND_MS = 45_000;

const NOTICE: ForegroundNotice = {
  title: 'Kova — escuchando pedidos',
  message: 'Los pedidos online se imprimen solos.',
  link: 'kovapos://settings/printers',
  color: '#22C55E',
};

/** Starting may wait for a person's permission, and must not end after the stop that follows it. */
const inTurn = (step: () => Promise<void>) => void oneAfterAnother('print-station-service', step);

/**
 * Drains every 45 seconds, for what no event announced. With a foreground service also in the
 * background, where all timers of the app depend on its task. Answers how to end it.
 */
export function keepStationAlive(): () => void {
  let isActive = true;
  let timer: ReturnType<typeof setInterval> | undefined;
  const drainByTimer = () => {
    if (isActive) timer = setInterval(() => void runDrainOnce(), ROUND_MS);
  };

  async function goRound(isRunning: () => boolean) {
    while (isActive && isRunning()) {
      await runDrainOnce();
      await pause(ROUND_MS);
    }
  }

  const service = foregroundService;
  if (service) {
    inTurn(async () => {
      if (!isActive) return;
      try {
        await service.start(NOTICE, goRound);
        setServiceRunning(isActive);
      } catch {
        drainByTimer();
      }
    });
  } else drainByTimer();

  return () => {
    isActive = false;
    clearInterval(timer);
    setServiceRunning(false);
    if (service) inTurn(service.stop);
  };
}
