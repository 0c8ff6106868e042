/*
 * Turns the step of a part into the one action it allows: nothing, charging, moving it to the
 * balance, or confirming. The step is decided by the caller; this component only maps it to texts
 * and to the matching call on charges.
 */
import { formatCLP } from '@/core/money/money';
import type { OrderSplit } from '@/domain/sales/order-splits/types';
import { Button, Callout } from '@/ui';
import type { PartStep } from '../partStep';
import type { SplitCharges } from '../useSplitCharges';

type SplitPaidActionProps = { split: OrderSplit; step: PartStep; charges: SplitCharges };

/**
 * Needs a title for each step that gets past the early returns below, because the last button
 * looks its title up by step.
 */
const CONFIRM_TITLES = {
  'close-free': 'Cerrar sin cobrar',
  confirming: 'Confirmando el cobro',
  'confirm-charged': 'Confirmar que ya se cobró',
  'confirm-maybe-charged': 'Fue ésta la que cobré',
} as const;

export function SplitPaidAction({ split, step, charges }: SplitPaidActionProps) {
  if (step === 'closed') return null;
  if (step === 'charge') {
    return (
      <Button
        title={`Cobrar ${formatCLP(split.total)}`}
        aria-label={`Cobrar ${formatCLP(split.total)}, ${split.label}`}
        onPress={() => charges.charge(split)}
      />
    );
  }
  // The reason given depends on unconfirmedAmount: above 0 it points to the unattributed money, at
  // 0 it says the bill went down after the division.
  if (step === 'leave-to-balance') {
    return (
      <>
        <Callout
          variant="warning"
          title="Esta parte supera lo que falta"
          description={`${charges.unconfirmedAmount > 0 ? 'Si lo que entró sin atribuir era para esta parte, pasala' : 'La cuenta bajó después de dividirla. Pasá esta parte'} al saldo para cobrar solo lo que queda.`}
        />
        <Button
          title="Pasar al saldo"
          loading={charges.isCancelling}
          onPress={() => charges.leaveToBalance(split)}
        />
      </>
    );
  }
  // The remaining steps share one confirm call. Only confirm-charged gets the warning and the
  // primary button, as its text says the money is already in and must not be charged again.
  return (
    <>
      {step === 'confirm-charged' ? (
        <Callout
          variant="warning"
          title="Esta parte ya se cobró"
          description="La plata entró pero la parte quedó abierta. Confirmala para cerrarla — no la vuelvas a cobrar."
        />
      ) : null}
      <Button
        title={CONFIRM_TITLES[step]}
        variant={step === 'confirm-charged' ? 'primary' : 'secondary'}
        loading={charges.isConfirming}
        onPress={() => charges.confirm(split)}
      />
    </>
  );
}
