import { actionErrorText, approvalPinErrorText } from '@/core/errors/approvalErrors';
import { isUncertain } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { isLeftOpen } from '@/core/errors/failedWrite';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import type { AddToastOptions } from '@/core/notices/addToast';
import { earlierWriteToast } from '../earlierWriteToast';

export function refundErrorToast(error: unknown): AddToastOptions {
  if (error instanceof EarlierWriteError) return earlierWriteToast(error);
  if (isLeftOpen(error)) return UNHEARD;
  if (isUncertain(error)) return errorToast(error);
  return {
    ...errorToast(error),
    title: 'No se pudo procesar el reembolso.',
    description: actionErrorText(error, ''),
  };
}

const UNHEARD: AddToastOptions = {
  title: 'Puede que el reembolso ya esté hecho',
  description:
    'No llegó la respuesta. Procesalo de nuevo antes de entregar el dinero: no se devuelve dos veces.',
  color: 'danger',
};

/** Why a refund, or the PIN for it, did not pass. */
export function refundPinErrorText(error: unknown): string {
  if (error instanceof EarlierWriteError) return error.message;
  return approvalPinErrorText(error);
}
