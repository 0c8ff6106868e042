import { ApiError } from '@/core/api/apiError';
import { queryClient } from '@/core/cache/queryClient';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { fetchOrderById } from '@/domain/orders/ordersApi';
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
    if (issueOf(orderId) === 'unanswered' && mayBeDone(error)) addToast(UNANSWERED);
    else showErrorToast(error);
  } finally {
    useRunningIssues.setState({ [orderId]: false });
  }
}

async function issueUnlessKnown({ orderId, isAllowed, send }: Issue) {
  const before = issueOf(orderId);
  if ((before && before !== 'unanswered') || !(await isAllowed())) return;
  const order = await fetchOrderById(orderId);
  if (CALLED_OFF.includes(order.status)) {
    addToast(calledOff(order.status));
    refresh(queryClient, orderKeys.detail(orderId));
    return;
  }
  if (before && !(await showDialog(ASK_AGAIN))) return;
  const document = buildIssueDteDto(order);
  await noteIssueFirst(orderId, 'unanswered');
  try {
    const { documentId } = await send(document);
    noteIssue(orderId, { documentId, totalAmount: document.totalAmount });
    addToast(IN_PROCESS);
  } catch (error) {
    if (mayBeDone(error)) throw error;
    if (extractErrorCode(error) === 'DTE_ALREADY_ISSUED') {
      const { documentId } = error as ApiError;
      noteIssue(orderId, documentId ? { documentId } : 'elsewhere');
      return;
    }
    noteIssue(orderId, before ?? null);
    throw httpStatusOf(error) === 409 ? inItsWords(error as ApiError) : error;
  }
}

/** Why an order gets no document is up to the service and the tax service, and only they can tell. */
const inItsWords = ({ message }: ApiError) =>
  new ApiError(409, { errorCode: 'TAX_DOCUMENT_REFUSED', message });

const calledOff = (status: string): AddToastOptions => ({
  title: 'No se emitió la boleta',
  description: `La venta está ${orderStatusChip(status).label.toLowerCase()}.`,
  color: 'warning',
});

const IN_PROCESS: AddToastOptions = {
  title: 'Boleta electrónica en proceso',
  description: 'El DTE se emitirá en segundo plano.',
  color: 'success',
};

const UNANSWERED: AddToastOptions = {
  title: 'No llegó la respuesta',
  description:
    'Puede que la boleta ya esté emitida. Revisalo en el panel web antes de emitir otra.',
  color: 'warning',
};

const ASK_AGAIN = {
  title: '¿Emitir la boleta otra vez?',
  message:
    'Del primer intento no llegó la respuesta: si la boleta ya está emitida, el cliente quedaría con dos. Revisalo antes en el panel web.',
  confirmLabel: 'Emitir otra vez',
  cancelLabel: 'Volver',
};
