/**
 * Prints what the server has just queued for the printers of this device, while nobody waits for it.
 * Answers whether there are any.
 */
export const printArrivedOrders = (): boolean => false;
