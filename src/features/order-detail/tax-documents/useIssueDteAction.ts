import type { ApiError } from '@/core/api/apiError';
import { env } from '@/core/config/env';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { showDialog } from '@/ui';
import { canShowDteIssue } from './canShowDteIssue';
import { useIssueDte } from './dteQueries';
import { buildIssueDteDto } from './issueDteDto';
import { noteIssue, useIssuedDocuments } from './issuedDocuments';

/** Issues one tax document for an order: a server may make another at every request. */
export function useIssueDteAction(orderId: string, orderStatus: string) {
  const hasPermission = useCan('DTE_ISSUE');
  const boletaPolicy = useBranchSettings(useCurrentBranchId()).data?.boletaPolicy;
  const enabled = canShowDteIssue({
    featureEnabled: env.featureDte,
    hasPermission,
    orderStatus,
    boletaPolicy,
  });
  const { mutateAsync: issueDte } = useIssueDte();
  const issued = useIssuedDocuments((issues) => issues[orderId]);

  async function issue() {
    const before = useIssuedDocuments.getState()[orderId];
    if (!enabled || before === 'running' || typeof before === 'object') return;
    noteIssue(orderId, 'running');
    let mayExist = before === 'unanswered';
    try {
      const document = buildIssueDteDto(await fetchOrderById(orderId));
      if (mayExist && !(await showDialog(ASK_AGAIN))) {
        noteIssue(orderId, before);
        return;
      }
      mayExist = true;
      const { documentId } = await issueDte(document);
      noteIssue(orderId, { documentId });
      addToast(IN_PROCESS);
    } catch (error) {
      const isIssued =
        httpStatusOf(error) === 409 &&
        (before === 'unanswered' || extractErrorCode(error) === 'DTE_ALREADY_ISSUED');
      if (isIssued) {
        const { documentId } = error as ApiError;
        noteIssue(orderId, documentId ? { documentId } : 'unanswered');
        addToast(documentId ? ISSUED_BEFORE : ISSUED_ELSEWHERE);
        return;
      }
      const isUnknown = mayExist && mayBeDone(error);
      noteIssue(orderId, isUnknown ? 'unanswered' : before);
      if (isUnknown) addToast(UNANSWERED);
      else showErrorToast(error);
    }
  }

  return {
    enabled,
    issue,
    isIssuing: issued === 'running',
    documentId: typeof issued === 'object' ? issued.documentId : undefined,
  };
}

const IN_PROCESS: AddToastOptions = {
  title: 'Boleta electrónica en proceso',
  description: 'El DTE se emitirá en segundo plano.',
  color: 'success',
};

const ISSUED_BEFORE: AddToastOptions = { title: 'La boleta ya estaba emitida', color: 'success' };

const ISSUED_ELSEWHERE: AddToastOptions = {
  title: 'La boleta ya estaba emitida',
  description: 'No se emitió otra. La encontrás en el panel web.',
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
