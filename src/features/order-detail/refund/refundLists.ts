/*
 * Holds the wording, colour and icon of the two refund lists; `as const` keeps the keys literal,
 * so the name type follows the object.
 */
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Undo2 from 'lucide-react-native/icons/undo-2';
import { colors } from '@/ui/tokens';

export const REFUND_LISTS = {
  refundable: {
    title: 'Reembolsables',
    badge: 'Reembolsable',
    emptyLabel: 'No hay tickets reembolsables.',
    color: colors.success,
    icon: ReceiptText,
  },
  refunded: {
    title: 'Ya reembolsadas',
    badge: 'Reembolsada',
    emptyLabel: 'Todavía no hay devoluciones.',
    color: colors.warning,
    icon: Undo2,
  },
} as const;

export type RefundListName = keyof typeof REFUND_LISTS;
