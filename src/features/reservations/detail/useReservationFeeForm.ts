import { useState } from 'react';
import { wholePesosText } from '@/core/money/wholePesosText';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useChargeDeposit,
  useChargeNoShowFee,
} from '@/domain/room/reservations/reservationMutations';
import type { Reservation } from '@/domain/room/reservations/types';

export type FeeKind = 'deposito' | 'no-show';

const DONE: Record<FeeKind, string> = {
  deposito: 'Depósito registrado',
  'no-show': 'Cargo por no-show registrado',
};

const MAYBE_TWICE = {
  title: 'El cobro ya figura registrado',
  description: 'Si otra persona también se lo cobró al cliente, devolvé uno de los dos.',
  color: 'warning',
} as const;

/** Records money that was taken by other means. */
export function useReservationFeeForm(
  { id, depositAmount, noShowFeeAmount }: Reservation,
  tipo: FeeKind,
  onClose: () => void,
) {
  const isDeposit = tipo === 'deposito';
  const [amount, setAmount] = useState(() =>
    wholePesosText(isDeposit ? depositAmount : noShowFeeAmount),
  );
  const [reference, setReference] = useState('');
  const chargeDeposit = useChargeDeposit();
  const chargeNoShowFee = useChargeNoShowFee();
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();
  const amountValid = Number(amount) > 0 && Number.isFinite(Number(amount));

  async function submit() {
    if (!amountValid) return void addToast({ title: 'Monto inválido', color: 'danger' });
    const { mutateAsync } = isDeposit ? chargeDeposit : chargeNoShowFee;
    const charge = () => mutateAsync({ id, amount: Number(amount), reference: reference.trim() });
    const done = await run(() => charge().catch(() => null));
    if (!done) return;
    addToast(done.isConfirmed ? { title: DONE[tipo], color: 'success' } : MAYBE_TWICE);
    if (isMounted()) onClose();
  }

  return {
    amount,
    setAmount,
    reference,
    setReference,
    amountValid,
    isPending: isRunning,
    submit: () => void submit(),
  };
}
