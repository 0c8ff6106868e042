/*
 * Maps the kind of a guest's call, which arrives as any string, to the label, colour and icon it
 * is shown with.
 */
import BellRing from 'lucide-react-native/icons/bell-ring';
import CreditCard from 'lucide-react-native/icons/credit-card';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import type { Icon } from '@/ui/icon';

type KindMeta = {
  label: string;
  /** A colour of the theme. */
  tone: 'info' | 'warning' | 'success' | 'danger';
  icon: Icon;
};

/**
 * Checked against KindMeta without being widened to it, so the literal keys remain and
 * ServiceCallKind can be derived from them.
 */
const SERVICE_CALL_KIND_META = {
  CALL_WAITER: { label: 'Llamar al mesero', tone: 'info', icon: BellRing },
  REQUEST_BILL: { label: 'Pedir la cuenta', tone: 'warning', icon: ReceiptText },
  REQUEST_PAYMENT: { label: 'Pedir para pagar', tone: 'success', icon: CreditCard },
  NEED_HELP: { label: 'Necesito ayuda', tone: 'danger', icon: TriangleAlert },
} as const satisfies Record<string, KindMeta>;

type ServiceCallKind = keyof typeof SERVICE_CALL_KIND_META;

/** Whatever a guest may want in the future, somebody has to go to the table. */
export const serviceCallKind = (kind: string): KindMeta =>
  SERVICE_CALL_KIND_META[isKnown(kind) ? kind : 'CALL_WAITER'];

/**
 * Looks at own keys only. With `in`, a kind such as "toString" would count as known and yield an
 * inherited function instead of a label.
 */
const isKnown = (kind: string): kind is ServiceCallKind =>
  Object.hasOwn(SERVICE_CALL_KIND_META, kind);
