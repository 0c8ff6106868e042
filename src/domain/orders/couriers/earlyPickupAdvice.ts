import type { DeliveryAssignment } from './types';

/** Customers come for what no courier has fetched yet. Closed as it is, their order counts as a trip. */
export const earlyPickupAdvice = (status: DeliveryAssignment['status']) =>
  status === 'ASSIGNED'
    ? ' Si vino el cliente, cancelá antes el viaje en Repartidores, o se paga.'
    : '';
