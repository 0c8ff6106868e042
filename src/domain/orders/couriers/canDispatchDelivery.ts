const OVER: readonly string[] = ['COMPLETED', 'CANCELLED', 'VOIDED', 'REFUNDED', 'DELIVERED'];

/** Whether the order still has to be taken to its customer. */
export const canDispatchDelivery = (status: string, diningMode: string | null | undefined) =>
  (diningMode === 'DELIVERY' || status === 'AWAITING_DELIVERY') && !OVER.includes(status);
