import Banknote from 'lucide-react-native/icons/banknote';
import CircleEllipsis from 'lucide-react-native/icons/circle-ellipsis';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Gift from 'lucide-react-native/icons/gift';
import Globe from 'lucide-react-native/icons/globe';
import Landmark from 'lucide-react-native/icons/landmark';
import Smartphone from 'lucide-react-native/icons/smartphone';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';
import { isEnoughCash } from '../exactCash';
import type { PaymentDetailName } from './paymentDetails';
import type { EnteredDetails } from './tenderFields';

/** How a payment is made, whatever it is for and whoever sells. */
type TenderRules = {
  /** What has to be known of it, as people read it, and the field that takes it. */
  asksFor: string;
  field: keyof EnteredDetails;
  /** Why it can't pay this total yet. A part of a sale has no field for the cash received. */
  whatIsMissing: (details: EnteredDetails, total: number) => string | null;
  /**
   * Without this there is no such payment: its field is always there, and the payment isn't offered where the
   * request has no place for it.
   */
  mustSend: 'giftCardCode' | PaymentDetailName | null;
  /** Why it can't be taken without network. */
  needsService: string | null;
  /** Its money lies in the drawer, and the customer may get change. */
  isCash: boolean;
  /** It pays no more than is on a card, which may give that as soon as the payment is created. */
  hasBalance: boolean;
};

export type TenderKind = TenderRules & { label: string; icon: Icon; color: string };

const WITH_REFERENCE: TenderRules = {
  asksFor: 'Referencia del pago · opcional',
  field: 'reference',
  whatIsMissing: () => null,
  mustSend: null,
  needsService: null,
  isCash: false,
  hasBalance: false,
};

/** Every kind of payment, in the order in which the settings offer them. */
export const TENDER_KINDS = {
  CASH: {
    label: 'Efectivo',
    icon: Banknote,
    color: colors.success,
    asksFor: 'Efectivo recibido',
    field: 'amountReceived',
    whatIsMissing: ({ amountReceived }, total) =>
      amountReceived === undefined || isEnoughCash(total, amountReceived)
        ? null
        : 'Falta el monto recibido',
    mustSend: null,
    needsService: null,
    isCash: true,
    hasBalance: false,
  },
  CARD: {
    ...WITH_REFERENCE,
    label: 'Tarjeta (débito/crédito)',
    icon: CreditCard,
    color: colors.info,
  },
  DIGITAL_WALLET: {
    ...WITH_REFERENCE,
    label: 'Billetera digital',
    icon: Smartphone,
    color: colors.accent,
  },
  TRANSFER: {
    ...WITH_REFERENCE,
    label: 'Transferencia',
    icon: Landmark,
    color: colors.warning,
  },
  GIFT_CARD: {
    label: 'Gift card',
    icon: Gift,
    color: '#A855F7',
    asksFor: 'Código de la gift card',
    field: 'giftCardCode',
    whatIsMissing: ({ giftCardCode }) =>
      giftCardCode?.trim() ? null : 'Falta el código de la gift card',
    mustSend: 'giftCardCode',
    needsService: 'Sin conexión no se puede cobrar con gift card: hay que verificar el saldo.',
    isCash: false,
    hasBalance: true,
  },
  ONLINE: { ...WITH_REFERENCE, label: 'Pago online', icon: Globe, color: colors.textMuted },
  OTHER: { ...WITH_REFERENCE, label: 'Otro', icon: CircleEllipsis, color: colors.textMuted },
} as const satisfies Record<string, TenderKind>;

export type PaymentMethodType = keyof typeof TENDER_KINDS;

export const PAYMENT_METHOD_TYPES = Object.keys(TENDER_KINDS) as PaymentMethodType[];

/** The server knows types that this app doesn't. They go by their code. */
export const tenderKind = (type: string): TenderKind =>
  Object.hasOwn(TENDER_KINDS, type)
    ? TENDER_KINDS[type as PaymentMethodType]
    : { ...TENDER_KINDS.OTHER, label: type };
