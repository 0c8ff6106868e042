import type { DeliveryAssignment } from './types';

/** Short enough to stand beside a name. */
export const DELIVERY_ROW_STATUS_LABEL: Readonly<Record<DeliveryAssignment['status'], string>> = {
  PENDING: 'Pendiente',
  ASSIGNED: 'Por retirar',
  PICKED_UP: 'Retirado',
  EN_ROUTE: 'En camino',
  DELIVERED: 'Entregado',
  FAILED: 'Falló',
  CANCELLED: 'Cancelado',
};
