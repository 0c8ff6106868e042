import Decimal from 'decimal.js';
import { toSafeDecimal } from '@/core/money/money';
import { useOrderPayments } from './paymentQueries';

/** How much of a sale's money went back; nothing while nobody could tell. People wait for one answer, not for more. */
export function useRefunded(saleId: string | null) {
  const { data, isFetched, failureCount } = useOrderPayments(saleId);
  const amounts = data?.items.map(({ refundedAmount }) => toSafeDecimal(refundedAmount));
  return {
    refunded: amounts && Decimal.sum(0, ...amounts),
    isLoading: saleId !== null && !isFetched && failureCount === 0,
  };
}
