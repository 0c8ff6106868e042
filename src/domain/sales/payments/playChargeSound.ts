import { audio } from '@/platform/audio';
import type { ClipPlayer } from '@/platform/audio/types';

let player: ClipPlayer | null | undefined;

/** Never waits, and a device that won't play stays silent. */
export function playChargeSound() {
  if (player === undefined) player = audio.createPlayer('charge_success');
  player?.play().catch(() => undefined);
}
