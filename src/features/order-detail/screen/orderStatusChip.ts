/*
 * Maps an order's status to the text and colour of its chip. The colour is the name of a token and
 * not a value, so that callers can derive both text and background from it. A status without an
 * entry gets the muted tone.
 */
import type { colors } from '@/ui/tokens';

type StatusChip = { label: string; tone: keyof typeof colors };

const CHIPS: Readonly<Record<string, StatusChip>> = {
  PENDING: { label: 'Pendiente', tone: 'warning' },
  PREPARING: { label: 'En cocina', tone: 'warning' },
  READY: { label: 'Listo', tone: 'accent' },
  DELIVERED: { label: 'Entregado', tone: 'textMuted' },
  AWAITING_PICKUP: { label: 'Espera retiro', tone: 'warning' },
  AWAITING_DELIVERY: { label: 'Espera envío', tone: 'warning' },
  COMPLETED: { label: 'Completada', tone: 'success' },
  PAID: { label: 'Pagada', tone: 'success' },
  VOIDED: { label: 'Anulada', tone: 'danger' },
  CANCELLED: { label: 'Cancelada', tone: 'danger' },
  REFUNDED: { label: 'Reembolsada', tone: 'warning' },
};

/** The server may know more statuses than this app: those show as they are. */
export const orderStatusChip = (status: string): StatusChip =>
  CHIPS[status] ?? { label: status, tone: 'textMuted' };
