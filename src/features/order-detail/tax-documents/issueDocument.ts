import { ApiError } from '@/core/api/apiError';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { dueOf, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { showDialog } from '@/ui';
import { orderStatusChip } from '../screen/orderStatusChip';
import { buildIssueDteDto, type IssueDteDto } from './issueDteDto';
import {
  issueOf,
  noteIssue,
  noteIssueFirst,
  useRunningIssues,
  whenIssuesRead,
} from './issuedDocuments';

type Issue = {
  orderId: string;
  /** Asked once somebody has pressed, where the screen doesn't know. */
  isAllowed: () => Promise<boolean>;
  /** Whether people are at something else by now, such as the next sale. */
  hasGoneOn: () => boolean;
  send: (document: IssueDteDto) => Promise<{ documentId: string }>;
};

/** Issues one tax document for an order: a server may make another at every request. */
export async function issueDocument(issue: Issue): Promise<void> {
  const { orderId } = issue;
  if (useRunningIssues.getState()[orderId]) return;
  useRunningIssues.setState({ [orderId]: true });
  try {
    await whenIssuesRead();
    await issueUnlessKnown(issue);
  } catch (error) {
    if (issueOf(orderId)?.isUnanswered && mayBeDone(error)) addToast(unanswered('la boleta'));
    else showErrorToast(error);
  } finally {
    useRunningIssues.setState({ [orderId]: false });
  }
}

async function issueUnlessKnown({ orderId, isAllowed, hasGoneOn, send }: Issue) {
  const before = issueOf(orderId);
  if ((before && !before.isUnanswered) || !(await isAllowed())) return;
  let order = await readToIssue(orderId);
  if (order && before) {
    if (hasGoneOn()) return tellNotIssued(UNDECIDED, order);
    if (!(await showDialog(ASK_AGAIN))) return;
    // Colleagues go on while somebody thinks about it.
    order = await readToIssue(orderId);
  }
  if (!order) return;
  const document = buildIssueDteDto(order);
  const { totalAmount } = document;
  const isSameSum = !before || before.totalAmount === totalAmount;
  await noteIssueFirst(orderId, {
    isUnanswered: true,
    // Of two that state different sums, nobody could tell which one was issued.
    totalAmount: isSameSum ? totalAmount : undefined,
  });
  try {
    const { documentId } = await send(document);
    noteIssue(orderId, { documentId, totalAmount });
    addToast(IN_PROCESS);
  } catch (error) {
    if (mayBeDone(error)) {
      // By now, people may be at the next sale.
      return void addToast(unanswered(`la boleta de la orden ${orderLabel(order)}`));
    }
    if (extractErrorCode(error) === 'DTE_ALREADY_ISSUED') {
      const { documentId } = error as ApiError;
      // It is the one that had no answer, or a colleague's.
      noteIssue(orderId, { documentId, totalAmount: before?.totalAmount });
      return;
    }
    noteIssue(orderId, before ?? null);
    throw httpStatusOf(error) === 409 ? inItsWords(error as ApiError) : error;
  }
}

/** The order as it is now, unless it may not get a document: then people read why. */
async function readToIssue(orderId: string) {
  const order = await fetchOrderById(orderId);
  const reason = whyNone(order);
  if (!reason) return order;
  tellNotIssued(reason, order);
  refresh(queryClient, orderKeys.detail(orderId));
}

function whyNone(order: PosOrder) {
  if (CALLED_OFF.includes(order.status)) {
    return `La venta está ${orderStatusChip(order.status).label.toLowerCase()}.`;
  }
  // The document would state what nobody has paid yet.
  return isPaid(order) ? null : `Primero cobrá los ${formatCLP(dueOf(order))} que faltan.`;
}

const tellNotIssued = (description: string, order: PosOrder) =>
  void addToast({
    title: `No se emitió la boleta de la orden ${orderLabel(order)}`,
    description,
    color: 'warning',
  });

/** Why an order gets no document is up to the service and the tax service, and only they can tell. */
const inItsWords = ({ message }: ApiError) =>
  new ApiError(409, { errorCode: 'TAX_DOCUMENT_REFUSED', message });

const IN_PROCESS: AddToastOptions = {
  title: 'Boleta electrónica en proceso',
  description: 'El DTE se emitirá en segundo plano.',
  color: 'success',
};

const unanswered = (document: string): AddToastOptions => ({
  title: 'No llegó la respuesta',
  description: `Puede que ${document} ya esté emitida. Revisalo en el panel web antes de emitir otra.`,
  color: 'warning',
});

const UNDECIDED =
  'Del primer intento no llegó la respuesta. Abrí la orden para decidir si va otra vez.';

const ASK_AGAIN = {
  title: '¿Emitir la boleta otra vez?',
  message:
    'Del primer intento no llegó la respuesta: si la boleta ya está emitida, el cliente quedaría con dos. Revisalo antes en el panel web.',
  confirmLabel: 'Emitir otra vez',
  cancelLabel: 'Volver',
};
