import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { errorToast } from '@/core/errors/errorToast';
import type { AddToastOptions } from '@/core/notices/addToast';
import { doneDespiteError } from '@/core/writes/doneDespiteError';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useBatchAcceptOnlineOrders } from '@/domain/orders/online/onlineOrderWrites';
import { useOnlineOrderAcceptance } from '../acceptance/useOnlineOrderAcceptance';
import { printArrivedOrders } from '../printArrivedOrders';

/** Makes an order a sale while its customer waits at the counter. */
export function useAcceptForPickup() {
  const { mutateAsync: acceptAll } = useBatchAcceptOnlineOrders();
  const acceptance = useOnlineOrderAcceptance();

  async function acceptAtOnce(id: string): Promise<string> {
    const { succeeded = [], failed = [] } = await acceptAll([id]);
    if (succeeded[0]) return succeeded[0].posOrderId;
    throw failed[0] ? new NotAccepted('No se pudo aceptar', failed[0].message) : NO_SALE;
  }

  return {
    /** Where a manager has to approve it. */
    acceptance,
    /** Answers the id of the sale. */
    async accept(id: string) {
      const saleId = await doneDespiteError(acceptAtOnce(id), async (error) => {
        if (isApprovalRequiredError(error)) await acceptance.accept(id);
        // The answer may have been lost, or a colleague was faster.
        return (await fetchOnlineOrder(id)).convertedToPosOrderId;
      });
      printArrivedOrders(id);
      return saleId;
    },
  };
}

/** Nothing for a missing approval: whoever was asked for the PIN knows what came of it. */
export function pickupRefusal(error: unknown): AddToastOptions | null {
  if (isApprovalRequiredError(error)) return null;
  if (!(error instanceof NotAccepted)) return errorToast(error);
  return { title: error.message, description: error.reason, color: 'danger' };
}

class NotAccepted extends Error {
  constructor(
    title: string,
    readonly reason: string,
  ) {
    super(title);
  }
}

const NO_SALE = new NotAccepted(
  'No se pudo entregar',
  'El pedido se aceptó pero no se encontró la venta asociada.',
);
