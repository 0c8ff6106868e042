/*
 * Gives a notice its colour, its icon and its haptic, all chosen by the `ToastColor` that it
 * carries.
 */
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Info from 'lucide-react-native/icons/info';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { hapticError, hapticSuccess, hapticTap } from '@/core/haptics/haptics';
import type { ToastColor } from '@/core/notices/addToast';
import type { Icon } from '../icon';
import { colors } from '../tokens';

/**
 * Being a `Record` over `ToastColor`, it stops compiling when a colour is added without a look.
 */
export const TOAST_LOOKS: Record<ToastColor, { color: string; icon: Icon }> = {
  success: { color: colors.success, icon: CircleCheck },
  danger: { color: colors.danger, icon: CircleAlert },
  warning: { color: colors.warning, icon: TriangleAlert },
  info: { color: colors.info, icon: Info },
};

/**
 * A warning feels the same as a danger; what is left, info, gets the tap.
 */
export function toastHaptic(color: ToastColor) {
  if (color === 'success') return hapticSuccess();
  if (color === 'danger' || color === 'warning') return hapticError();
  hapticTap();
}
