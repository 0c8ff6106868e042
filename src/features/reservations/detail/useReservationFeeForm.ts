/*
 * Holds the form in which a deposit or a no-show fee is written down as paid. Submitting checks
 * the amount, asks once more if it is less than what was due, records the charge, and then may
 * offer to enter the same sum as cash in the open till. The charge comes first, and nothing that
 * happens at the till takes it back.
 */
import { useState } from 'react';
import { formatShortDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { wholePesosText } from '@/core/money/wholePesosText';
import { addToast } from '@/core/notices/addToast';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { zoneHere } from '@/domain/branches/branchZone';
import { useActiveSession } from '@/domain/open-till/openTillQueries';
import {
  useChargeDeposit,
  useChargeNoShowFee,
} from '@/domain/room/reservations/reservationMutations';
import type { Reservation } from '@/domain/room/reservations/types';
import { feesApart } from '@/domain/till/closingNotes';
import { useCashEntries } from '@/domain/till/useCashEntries';
import { showDialog } from '@/ui';

export type FeeKind = 'deposito' | 'no-show';

/**
 * `done` is the title of the notice, `cashReason` the start of the text that goes with the cash
 * entry.
 */
const KINDS: Record<FeeKind, { done: string; cashReason: string }> = {
  deposito: { done: 'Depósito registrado', cashReason: 'Abono' },
  'no-show': { done: 'Cargo por no-show registrado', cashReason: 'Cargo por no-show' },
};

/** Whoever writes down a transfer, or a card, needs no question about the drawer. */
const MAY_BE_CASH = /efectivo|^(?!.*(transf|banco|tarjeta|auth|d[eé]bito|cr[eé]dito|\d{4}))/i;

/**
 * Shown in place of the success notice when the answer to the charge isn't marked as confirmed.
 */
const MAYBE_TWICE = {
  title: 'El cobro ya figura registrado',
  description: 'Si otra persona también se lo cobró al cliente, devolvé uno de los dos.',
  color: 'warning',
} as const;

/** Records money that was taken by other means, and offers to put cash into the books of the till, too. */
export function useReservationFeeForm(
  { id, customerName, startAt, depositAmount, noShowFeeAmount }: Reservation,
  tipo: FeeKind,
  onClose: () => void,
) {
  const isDeposit = tipo === 'deposito';
  const asked = wholePesosText(isDeposit ? depositAmount : noShowFeeAmount);
  // Only the first value of `asked` is used, so a reservation that is read again doesn't overwrite
  // what somebody has typed.
  const [amount, setAmount] = useState(asked);
  const [reference, setReference] = useState('');
  const chargeDeposit = useChargeDeposit();
  const chargeNoShowFee = useChargeNoShowFee();
  const { data: till, isLoading: isTillAwaited } = useActiveSession(useCurrentBranchId());
  const cash = useCashEntries(till?.id);
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();
  const pesos = Number(amount);
  // An empty field becomes 0 and letters become NaN, and both fail the first test; the second
  // keeps out Infinity.
  const amountValid = pesos > 0 && Number.isFinite(pesos);

  async function record() {
    const { mutateAsync } = isDeposit ? chargeDeposit : chargeNoShowFee;
    const { done, cashReason } = KINDS[tipo];
    const paidBy = reference.trim();
    // A failed write turns into null, which leaves the form open with its entries and skips the
    // till.
    const charged = await mutateAsync({ id, amount: pesos, reference: paidBy }).catch(() => null);
    if (!charged) return;
    addToast(charged.isConfirmed ? { title: done, color: 'success' } : MAYBE_TWICE);
    // The form closes before the question about the drawer, and the rest of this function goes on
    // without it.
    if (isMounted()) onClose();
    // An empty reference may be cash and goes on. "Transf 1234" stops here, while "efectivo 1234"
    // goes on, because that word outweighs the four digits.
    if (!MAY_BE_CASH.test(paidBy)) return;
    const when = formatShortDateTime(startAt, zoneHere());
    const reason = `${cashReason} de ${customerName}, reserva del ${when}`;
    // An offer that isn't taken up leaves the sum in `feesApart`, so the closing notes can tell of
    // it.
    if (!(await cash.offer([{ type: 'CASH_IN', amount: pesos, reason }]))) feesApart.add(pesos);
  }

  function submit() {
    if (!amountValid) return void addToast({ title: 'Monto inválido', color: 'danger' });
    void run(async () => {
      const isLess = pesos < Number(asked);
      // With 15000 asked, 10000 needs a yes first; 15000 or more is recorded without a question.
      if (!isLess || (await showDialog(lessThanAsked(pesos, asked)))) await keepBranchFor(record());
    });
  }

  return {
    amount,
    setAmount,
    /** Whoever can't is told who has to know of the cash. */
    mayEnterCash: cash.mayEnter || isTillAwaited,
    reference,
    setReference,
    amountValid,
    // Nobody would be asked about the drawer.
    isPending: isRunning || isTillAwaited,
    submit,
  };
}

/** Nobody could record the rest. */
const lessThanAsked = (pesos: number, asked: string) => ({
  title: `¿Registrar ${formatCLP(pesos)} de ${formatCLP(asked)}?`,
  message: 'La reserva va a figurar como pagada, y el resto ya no se puede registrar.',
  confirmLabel: `Registrar ${formatCLP(pesos)}`,
  cancelLabel: 'Volver',
});
