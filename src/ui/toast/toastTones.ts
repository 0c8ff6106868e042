/*
 * Looks up colour, icon and haptic by a notice's tone, where 'error' is drawn in the theme's
 * `danger`.
 */
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Info from 'lucide-react-native/icons/info';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { hapticError, hapticSuccess, hapticTap } from '@/core/haptics/haptics';
import type { Icon } from '../icon';
import { colors } from '../tokens';
import type { ToastTone } from './toasts';

/**
 * The `Record` type asks for an entry per tone, so a lookup needs no fallback.
 */
export const TONE_STYLE: Record<ToastTone, { color: string; icon: Icon }> = {
  success: { color: colors.success, icon: CircleCheck },
  error: { color: colors.danger, icon: CircleAlert },
  warning: { color: colors.warning, icon: TriangleAlert },
  info: { color: colors.info, icon: Info },
};

/**
 * Errors and warnings share one haptic; info falls through to the tap.
 */
export function toneHaptic(tone: ToastTone) {
  if (tone === 'success') return hapticSuccess();
  if (tone === 'error' || tone === 'warning') return hapticError();
  hapticTap();
}
