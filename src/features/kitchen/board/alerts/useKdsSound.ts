/*
 * Keeps one player for the new-order clip from mount to unmount, and hands out a function that
 * starts it with a haptic.
 */
import { useEffect, useRef } from 'react';
import { hapticSuccess } from '@/core/haptics/haptics';
import { audio } from '@/platform/audio';
import type { ClipPlayer } from '@/platform/audio/types';

export function useKdsSound() {
  const player = useRef<ClipPlayer | null>(null);
  useEffect(() => {
    const opened = audio.createPlayer('new_order');
    player.current = opened;
    return () => {
      // Emptied before the release, so a late play() skips the clip.
      player.current = null;
      opened?.release();
    };
  }, []);
  return {
    play() {
      // A browser stays silent until somebody has touched the screen.
      player.current?.play().catch(() => undefined);
      hapticSuccess();
    },
  };
}
