import Banknote from 'lucide-react-native/icons/banknote';
import CircleEllipsis from 'lucide-react-native/icons/circle-ellipsis';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Gift from 'lucide-react-native/icons/gift';
import Globe from 'lucide-react-native/icons/globe';
import Landmark from 'lucide-react-native/icons/landmark';
import Smartphone from 'lucide-react-native/icons/smartphone';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

type TenderKind = {
  label: string;
  icon: Icon;
  color: string;
  /**
   * What has to be known of such a payment: the cash received, the code of a card that pays no more than
   * its balance, or, if the customer has one, the number of a voucher.
   */
  asksFor: 'cash' | 'gift card' | 'reference';
};

/** Every kind of payment, in the order in which the settings offer them. */
export const TENDER_KINDS = {
  CASH: { label: 'Efectivo', icon: Banknote, color: colors.success, asksFor: 'cash' },
  CARD: {
    label: 'Tarjeta (débito/crédito)',
    icon: CreditCard,
    color: colors.info,
    asksFor: 'reference',
  },
  DIGITAL_WALLET: {
    label: 'Billetera digital',
    icon: Smartphone,
    color: colors.accent,
    asksFor: 'reference',
  },
  TRANSFER: {
    label: 'Transferencia',
    icon: Landmark,
    color: colors.warning,
    asksFor: 'reference',
  },
  GIFT_CARD: { label: 'Gift card', icon: Gift, color: '#A855F7', asksFor: 'gift card' },
  ONLINE: { label: 'Pago online', icon: Globe, color: colors.textMuted, asksFor: 'reference' },
  OTHER: { label: 'Otro', icon: CircleEllipsis, color: colors.textMuted, asksFor: 'reference' },
} as const satisfies Record<string, TenderKind>;

export type PaymentMethodType = keyof typeof TENDER_KINDS;

export const PAYMENT_METHOD_TYPES = Object.keys(TENDER_KINDS) as PaymentMethodType[];

/** The server knows types that this app doesn't. They go by their code. */
export const tenderKind = (type: string): TenderKind =>
  Object.hasOwn(TENDER_KINDS, type)
    ? TENDER_KINDS[type as PaymentMethodType]
    : { ...TENDER_KINDS.OTHER, label: type };
