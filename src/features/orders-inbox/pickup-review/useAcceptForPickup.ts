import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { errorToast } from '@/core/errors/errorToast';
import type { AddToastOptions } from '@/core/notices/addToast';
import { takeStep } from '@/core/writes/takeStep';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useBatchAcceptOnlineOrders } from '@/domain/orders/online/onlineOrderWrites';
import { useOnlineOrderAcceptance } from '../acceptance/useOnlineOrderAcceptance';
import { acceptWithTicket } from '../acceptWithTicket';

type Sold = { posOrderId: string; isReadAgain?: boolean };

/** Makes an order a sale while its customer waits at the counter. */
export function useAcceptForPickup() {
  const { mutateAsync: acceptAll } = useBatchAcceptOnlineOrders();
  const acceptance = useOnlineOrderAcceptance();

  async function acceptAtOnce(id: string): Promise<Sold> {
    const { succeeded = [], failed = [] } = await acceptAll([id]);
    if (succeeded[0]) return succeeded[0];
    throw failed[0] ? new NotAccepted('No se pudo aceptar', failed[0].message) : NO_SALE;
  }

  async function acceptWithApproval(id: string, refusal: unknown): Promise<Sold> {
    if (!isApprovalRequiredError(refusal)) throw refusal;
    await acceptance.accept(id);
    // What came of it has been told, also where nobody can look.
    const sale = await findSale(id).catch(() => null);
    if (!sale) throw refusal;
    return sale;
  }

  return {
    /** Where a manager has to approve it. */
    acceptance,
    /** Answers the id of the sale. */
    async accept(id: string) {
      const accepting = acceptWithTicket(id, () =>
        takeStep({
          send: () => acceptAtOnce(id),
          isEcho: (refusal) => !isApprovalRequiredError(refusal),
          read: () => findSale(id),
        }),
      );
      const sale = await accepting.catch((error) => acceptWithApproval(id, error));
      return sale.posOrderId;
    },
  };
}

/** The answer may have been lost, or a colleague was faster. */
async function findSale(id: string): Promise<Sold | null> {
  const { convertedToPosOrderId: posOrderId } = await fetchOnlineOrder(id);
  return posOrderId ? { posOrderId, isReadAgain: true } : null;
}

/** Nothing for a missing approval: whoever was asked for the PIN knows what came of it. */
export function pickupRefusal(error: unknown): AddToastOptions | null {
  if (isApprovalRequiredError(error)) return null;
  if (!(error instanceof NotAccepted)) return errorToast(error);
  return { title: error.message, description: error.reason, color: 'danger' };
}

class NotAccepted extends Error {
  /** It has judged the order, though it answers as if all were well. */
  readonly status = 409;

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
