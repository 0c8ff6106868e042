import { useEffect, useState } from 'react';
import { audio } from '@/platform/audio';
import type { ClipPlayer } from '@/platform/audio/types';
import { CHIME_CYCLE_MS, chimeRepeats } from './chimeTiming';

/** Rings several times over for a new order, until somebody stops it. */
export function useOrderChime(): { start: () => void; stop: () => void } {
  const [chime] = useState(createOrderChime);
  useEffect(() => chime.open(), [chime]);
  return chime;
}

function createOrderChime() {
  let player: ClipPlayer | null = null;
  let nextPlay: ReturnType<typeof setTimeout> | undefined;

  function ring(repeats: number) {
    if (!player || repeats <= 0) return;
    // Silence is no fault to report: what is new also shows on the screen.
    player.play().catch(() => undefined);
    nextPlay = setTimeout(() => ring(repeats - 1), CHIME_CYCLE_MS);
  }

  function stop() {
    clearTimeout(nextPlay);
    player?.stop();
  }

  return {
    open() {
      player = audio.createPlayer('new_order');
      return () => {
        stop();
        player?.release();
        player = null;
      };
    },
    start() {
      clearTimeout(nextPlay);
      ring(chimeRepeats());
    },
    stop,
  };
}
