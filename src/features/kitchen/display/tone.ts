/*
 * Names the two states of an order and gives each its colour.
 */
import { colors } from '@/ui/tokens';

export type Tone = 'ready' | 'preparing';

export const TONE_COLOR: Record<Tone, string> = {
  ready: colors.success,
  preparing: colors.warning,
};
