import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';

/** The methods for an order that is paid before it is made. */
export function usePrepayMethods() {
  const catalogue = usePosPaymentMethods(true, useCurrentBranchId() ?? undefined);
  const [selectedId, select] = useState<string | null>(null);
  const { methods } = useTenderChoice('prepaid');
  return {
    methods,
    isLoading: catalogue.isLoading,
    hasFailed: catalogue.isError && !catalogue.data,
    retry: () => void catalogue.refetch(),
    /** None until somebody chooses: the customer has to be asked. */
    selectedId: methods.some(({ id }) => id === selectedId) ? selectedId : null,
    select,
  };
}
