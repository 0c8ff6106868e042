/*
 * Tells of an earlier charge of this order whose outcome is unknown: what was begun, by whom, and
 * how to go on without taking money twice. Nothing shows without one, or once it carries the id of
 * a sale.
 */
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { BegunPaymentNote } from '@/features/checkout/BegunPaymentNote';
import type { useUnheardPrepay } from './unheardPrepay';

type UnheardPrepayNoteProps = { unheard: ReturnType<typeof useUnheardPrepay> };

/** For whoever is about to ask the customer for the same money. */
export function UnheardPrepayNote({ unheard }: UnheardPrepayNoteProps) {
  const branchId = useCurrentBranchId();
  const userId = useCurrentUser()?.id;
  // Methods are asked for only if there is a payment to describe.
  const { data: methods = [] } = usePosPaymentMethods(unheard !== null, branchId ?? undefined);
  if (!unheard || unheard.posOrderId) return null;
  const { payment, takenBy } = unheard;
  return (
    <BegunPaymentNote
      payment={payment}
      methods={methods}
      colleague={takenBy?.id === userId ? null : takenBy}
      advice={
        'Si el cliente ya pagó, no le pidas otro pago: elegí ese medio y tocá "Cobrar". Se registra una sola vez.'
      }
    />
  );
}
