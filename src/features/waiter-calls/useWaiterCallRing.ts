import { useEffect, useState } from 'react';
import { appState } from '@/platform/appState';
import { audio } from '@/platform/audio';
import type { ClipPlayer } from '@/platform/audio/types';

type Ring = { start: () => void; stop: () => void };

/**
 * Rings once for each start, and anew only after a stop. Nothing rings while the app is out of sight:
 * the call shows when its user comes back.
 */
export function useWaiterCallRing(): Ring {
  const [ring] = useState(createWaiterCallRing);
  useEffect(() => ring.open(), [ring]);
  return ring;
}

function createWaiterCallRing() {
  let player: ClipPlayer | null = null;
  let current: Promise<void> | null = null;

  function stop() {
    current = null;
    player?.stop();
  }

  return {
    open() {
      player = audio.createPlayer('waiter_call_notification');
      const stopListening = appState.subscribe((isActive) => {
        if (!isActive) stop();
      });
      return () => {
        stopListening();
        stop();
        player?.release();
        player = null;
      };
    },
    start() {
      if (!player || current || !appState.isActive()) return;
      const play = player.play();
      current = play;
      // A device that won't play is no fault to report: the call also shows. The next start tries again.
      play.catch(() => {
        if (current === play) current = null;
      });
    },
    stop,
  };
}
