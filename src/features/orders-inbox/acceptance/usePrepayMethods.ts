import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { useOwnTender } from '@/domain/sales/payments/tender/useTender';

/** The methods for an order that is paid before it is made. */
export function usePrepayMethods() {
  const catalogue = usePosPaymentMethods(true, useCurrentBranchId() ?? undefined);
  /** No method until somebody chooses: the customer has to be asked. */
  const tender = useOwnTender({ occasion: 'prepaid', isAskedFor: true });
  return {
    tender,
    methods: tender.methods,
    isLoading: catalogue.isLoading,
    hasFailed: catalogue.isError && !catalogue.data,
    retry: () => void catalogue.refetch(),
    selectedId: tender.selectedMethodId,
    select: tender.selectMethod,
  };
}
