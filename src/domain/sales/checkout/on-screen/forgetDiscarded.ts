import { checkoutStore } from './checkoutStore';

/**
 * Of a sale that was discarded nobody can have a receipt, or take it back once more. Answers what to call when it
 * comes back after all: it is the last one again, unless another was made meanwhile.
 */
export function forgetDiscarded(saleId: string): () => void {
  const { lastSale } = checkoutStore.getState();
  const isLast = lastSale !== null && 'order' in lastSale && lastSale.order.offlineId === saleId;
  if (!isLast) return () => undefined;
  checkoutStore.setState({ lastSale: null });
  return () => checkoutStore.setState((now) => ({ lastSale: now.lastSale ?? lastSale }));
}
