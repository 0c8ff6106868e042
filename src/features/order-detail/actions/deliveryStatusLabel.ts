/**
 * Gives the Spanish label for a trip's status code; a code that isn't listed yields undefined at
 * run time.
 */
export const DELIVERY_STATUS_LABEL: Readonly<Record<string, string>> = {
  PENDING: 'Pendiente',
  ASSIGNED: 'Repartidor asignado',
  PICKED_UP: 'Pedido retirado',
  EN_ROUTE: 'En camino',
  DELIVERED: 'Entregado por el repartidor',
  FAILED: 'Entrega fallida',
  CANCELLED: 'Asignación cancelada',
};
