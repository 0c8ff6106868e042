import { refundedOf } from './leftOf';
import { useOrderPayments } from './paymentQueries';

/** How much of a sale's money went back; nothing while nobody could tell. People wait for one answer, not for more. */
export function useRefunded(saleId: string | null) {
  const { data, isFetched, failureCount } = useOrderPayments(saleId);
  return {
    refunded: data && refundedOf(data.items),
    isLoading: saleId !== null && !isFetched && failureCount === 0,
  };
}
