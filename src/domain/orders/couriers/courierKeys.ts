/**
 * Holds the cache keys of couriers and of their deliveries. Keys match by prefix, so refreshing a
 * family's "all" reaches its longer keys as well: ['courier'] covers ['courier', 'list'], but
 * nothing under 'delivery-assignment'.
 */
type Id = string | null | undefined;

export const courierKeys = {
  all: ['courier'],
  me: () => ['courier', 'me'],
  list: () => ['courier', 'list'],
} as const;

export const deliveryAssignmentKeys = {
  all: ['delivery-assignment'],
  active: () => ['delivery-assignment', 'active'],
  byOrder: (posOrderId: Id) => ['delivery-assignment', 'by-order', posOrderId],
  settlement: (courierId: Id) => ['delivery-assignment', 'settlement', courierId],
  doorCash: (tillId: Id) => ['delivery-assignment', 'door-cash', tillId],
  mine: () => ['delivery-assignment', 'mine'],
  available: () => ['delivery-assignment', 'available'],
  summary: () => ['delivery-assignment', 'summary'],
  paymentMethods: () => ['delivery-assignment', 'payment-methods'],
} as const;
