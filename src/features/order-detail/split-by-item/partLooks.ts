/*
 * Turns a part's place into a colour, and a split's status into a label, a colour and an icon.
 * Both lookups have a fallback, so a caller gets something to draw for an unknown status too.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import CircleX from 'lucide-react-native/icons/circle-x';
import Clock from 'lucide-react-native/icons/clock';
import type { OrderSplit } from '@/domain/sales/order-splits/types';
import { colors } from '@/ui/tokens';

/**
 * After the sixth colour they start over: index 7 gives 7 % 6 = 1, the second one. An index of -1
 * finds no entry and gets the first.
 */
const PART_COLORS = ['#3B82F6', '#A855F7', '#EC4899', '#22D3EE', '#818CF8', '#D946EF'] as const;

/** Numbers on a part's colour. */
export const PART_INK = '#0B1220';

/** By its place, counted from 0. */
export const partColor = (index: number) =>
  PART_COLORS[index % PART_COLORS.length] ?? PART_COLORS[0];

const SPLIT_STATUS = {
  PENDING: { label: 'Pendiente', color: colors.warning, icon: Clock },
  PAID: { label: 'Cobrada', color: colors.success, icon: CircleCheck },
  CANCELLED: { label: 'Anulada', color: colors.textFaint, icon: CircleX },
} as const;

const OTHER_STATUS = {
  label: 'En otro estado',
  color: colors.textFaint,
  icon: CircleQuestionMark,
} as const;

/** The server may know more of them than the app. */
export const splitStatus = (status: OrderSplit['status']) => SPLIT_STATUS[status] ?? OTHER_STATUS;
