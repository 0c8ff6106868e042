import { busyText } from '@/core/errors/busyText';
import { errorText } from '@/core/errors/errorText';
import { mayPassLater } from '@/core/errors/failedWrite';
import { SaleProblem } from '@/domain/sales/SaleProblem';

const IF_THEY_LEAVE =
  'Si se van, recibí el pago y anotá cuánto y con qué medio: cobrala acá después.';

/** Why an account wasn't charged. No queue takes it, and its guests want to pay all the same. */
export function accountFailureText(failure: unknown): string {
  if (failure instanceof SaleProblem) return failure.message;
  const reason = errorText(failure, { fallback: busyText(failure) });
  return mayPassLater(failure) ? `${reason} ${IF_THEY_LEAVE}` : reason;
}
