import { actionErrorText, approvalPinErrorText } from '@/core/errors/approvalErrors';
import { isUncertain } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { isLeftOpen } from '@/core/errors/failedWrite';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import type { AddToastOptions } from '@/core/notices/addToast';
import { earlierWriteToast } from '../earlierWriteToast';

const NOT_REFUNDED = 'No se pudo procesar el reembolso.';

/** Colleagues have a till open, and whoever gives the money back has none. */
export class NoOwnTillError extends Error {
  constructor(readonly refusal: unknown) {
    super(
      'Hay otras cajas abiertas. Hacelo en el dispositivo de una de ellas, con tu código, o abrí la tuya.',
    );
  }
}

/** Money went back while people decided, and not from here. */
export class OthersRefundError extends EarlierWriteError {}

export function refundErrorToast(error: unknown): AddToastOptions {
  if (error instanceof EarlierWriteError) return earlierWriteToast(error);
  if (error instanceof NoOwnTillError) {
    return { ...errorToast(error.refusal, NOT_REFUNDED), description: error.message };
  }
  if (isLeftOpen(error)) return UNHEARD;
  if (isUncertain(error)) return errorToast(error);
  return {
    ...errorToast(error),
    title: NOT_REFUNDED,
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
  return error instanceof NoOwnTillError ? error.message : approvalPinErrorText(error);
}
