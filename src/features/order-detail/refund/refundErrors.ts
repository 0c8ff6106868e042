import { actionErrorText, approvalPinErrorText } from '@/core/errors/approvalErrors';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import type { AddToastOptions } from '@/core/notices/addToast';
import { EarlierWriteError } from '@/core/writes/sendOnce';
import { earlierWriteToast } from '../earlierWriteToast';

const UNANSWERED =
  'No llegó la respuesta. Revisá la conexión y volvé a intentar: el dinero no se devuelve dos veces.';

export function refundErrorToast(error: unknown): AddToastOptions {
  if (error instanceof EarlierWriteError) return earlierWriteToast(error);
  return {
    ...errorToast(error),
    title: 'No se pudo procesar el reembolso.',
    description: mayBeDone(error) ? UNANSWERED : actionErrorText(error, ''),
  };
}

/** Why a refund, or the PIN for it, did not pass. */
export function refundPinErrorText(error: unknown): string {
  if (error instanceof EarlierWriteError) return error.message;
  return mayBeDone(error) ? UNANSWERED : approvalPinErrorText(error);
}
