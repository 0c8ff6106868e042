/*
 * Passes haptic cues to the adapter that was set last; before that, they do nothing.
 */
import type { HapticsAdapter } from '@/platform/haptics/types';

let adapter: HapticsAdapter | null = null;

export function setHapticsAdapter(next: HapticsAdapter) {
  adapter = next;
}

export const hapticTap = () => adapter?.tap();
export const hapticSuccess = () => adapter?.success();
export const hapticError = () => adapter?.error();
