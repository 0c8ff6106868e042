/*
 * Turns the status of an order into a colour and an icon for the screen. The domain answers with a
 * tone and an icon name, and two tables translate them.
 */
import Bike from 'lucide-react-native/icons/bike';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import CheckCircle2 from 'lucide-react-native/icons/circle-check';
import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import XCircle from 'lucide-react-native/icons/circle-x';
import Clock3 from 'lucide-react-native/icons/clock-3';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import { type OrderStatusMeta, orderStatusMeta } from '@/domain/orders/orderLabels';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

/**
 * Keyed by the domain's own type: an icon name added there fails to compile until it has an entry
 * here.
 */
const ICONS: Readonly<Record<OrderStatusMeta['icon'], Icon>> = {
  Clock3,
  ChefHat,
  CheckCircle2,
  ShoppingBag,
  Bike,
  XCircle,
  CircleHelp,
};

/**
 * 'unknown' is left out on purpose, since its colour comes from the caller.
 */
const TONES: Readonly<Record<Exclude<OrderStatusMeta['tone'], 'unknown'>, string>> = {
  waiting: '#A78BFA',
  cooking: colors.warning,
  money: colors.accent,
  ready: colors.success,
  closed: colors.textMuted,
  void: colors.danger,
  expired: colors.textFaint,
};

/** The fallback is the colour of a status that this app doesn't know. */
export function orderAppearance(
  status: string | null | undefined,
  fallback: string = colors.textMuted,
) {
  const { tone, icon } = orderStatusMeta(status);
  // The check also narrows the tone to the keys that TONES has.
  return { color: tone === 'unknown' ? fallback : TONES[tone], icon: ICONS[icon] };
}
