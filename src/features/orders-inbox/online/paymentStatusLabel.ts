import type { OnlineOrder } from '@/domain/orders/online/types';

const LABELS: Readonly<Record<OnlineOrder['paymentStatus'], string>> = {
  UNPAID: 'Sin pagar',
  PENDING: 'Pendiente',
  PAID: 'Pagado',
  FAILED: 'Falló',
  REFUNDED: 'Reembolsado',
};

/** A state that this app doesn't know goes by its own name. */
export const paymentStatusLabel = (status: string) =>
  LABELS[status as OnlineOrder['paymentStatus']] ?? status;
