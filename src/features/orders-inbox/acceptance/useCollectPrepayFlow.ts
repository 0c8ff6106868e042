/*
 * Takes payment for an online order before the kitchen makes it, and also learns of a payment that
 * no press here has reported. A press of `collect` checks the total and the money against what was
 * shown, then charges through `acceptWithTicket` and `chargeKept`, which keeps the payment under
 * the order's id until an answer is heard. Beside that the order's query is watched, and
 * `showIfPaid` reports a sale that turns up there as paid. Both roads end in `collected`, and once
 * it is set the second one stays silent.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { busyText } from '@/core/errors/busyText';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { onlineOrderQuery } from '@/domain/orders/online/onlineOrderQueries';
import { useCollectPrepay } from '@/domain/orders/online/onlineOrderWrites';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { endCheckIn } from '@/domain/room/tables/checkInOrder';
import { endLastChange } from '@/domain/sales/checkout/end/tellCharged';
import { refuseOthersCharge } from '@/domain/sales/checkout/payment/refuseOthersCharge';
import { LeftToOthers } from '@/domain/sales/payments/LeftToOthers';
import { paymentBody } from '@/domain/sales/payments/paymentBody';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { missingDetail } from '@/domain/sales/payments/tender/paymentDetails';
import { noteUnheardPayment, unheardPaymentOf } from '@/domain/sales/payments/unheardPayments';
import { printPaidReceipt } from '@/printing/receipts/paidReceipt';
import { acceptWithTicket, isPrintedHere } from '../acceptWithTicket';
import { ChangedOrder, refuseOtherSum } from './refuseOtherSum';
import { chargeKept, useUnheardPrepay } from './unheardPrepay';
import { usePrepayMethods } from './usePrepayMethods';

type Collected = {
  /** The sale that the paid order became. */
  posOrderId: string;
  /** Perhaps a colleague has charged it. */
  isReadAgain?: boolean;
  isPrintedHere: boolean;
};

/** Charges an online order that has to be paid before it is made, and sends it to the kitchen with it. */
export function useCollectPrepayFlow(opened: OnlineOrder, onCollected?: () => void) {
  const client = useQueryClient();
  const { mutateAsync } = useCollectPrepay();
  const unheard = useUnheardPrepay(opened.id);
  const tenders = usePrepayMethods();
  /** As it is charged: what its screen learns meanwhile shows here after the next press. */
  const [order, setOrder] = useState(opened);
  const [collected, setCollected] = useState<Collected | null>(null);
  const [error, setError] = useState<string | null>(null);
  // Reckoned from `order`, not `opened`, so that after a changed total the details are checked
  // against the new one.
  const missing = missingDetail(tenders.tender.details, Number(order.total));
  const { run, isRunning } = useOneAtATime();

  /** Nobody has to press to hear of it, also where a colleague has just charged it. */
  const showIfPaid = useEffectEvent(() => {
    // While a charge runs, `collect` reports it itself. The effect runs again once `isRunning`
    // falls, so a payment that was read during a charge that then failed still shows.
    if (!paidAs || collected || isRunning) return;
    setCollected({ posOrderId: paidAs, isReadAgain: true, isPrintedHere: false });
    onCollected?.();
    // Without an unheard charge on this device the payment is only shown. With one, what `collect`
    // could not finish is done here: the note is dropped, the receipt printed and the check-in
    // ended.
    if (!unheard) return;
    noteUnheardPayment(opened.id, null);
    void printPaidReceipt(paidAs);
    void endCheckIn(paidAs);
  });
  const { data: known } = useQuery(onlineOrderQuery(opened.id));
  const paidAs = known?.paymentStatus === 'PAID' ? known.convertedToPosOrderId : null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once it is known
  useEffect(() => showIfPaid(), [paidAs, isRunning]);

  function tell(refusal: AddToastOptions) {
    addToast(refusal);
    setError(refusal.description ?? refusal.title ?? null);
  }

  async function collect() {
    const { shown } = tenders.tender;
    if (!shown || missing) return;
    const payment = paymentBody('prepaid', shown);
    setError(null);
    playChargeSound();
    try {
      // Both checks stand before the charge, so a refusal here takes no money. If the screen said
      // 5000 and the order now comes to 6500, this throws `ChangedOrder`, unless the order is a
      // sale already.
      await refuseOtherSum(client, order);
      await refuseOthersCharge({ amount: Number(order.total) });
      const sale = await acceptWithTicket(order.id, () =>
        chargeKept(order, payment, () => mutateAsync({ id: order.id, ...payment })),
      );
      hapticSuccess();
      endLastChange();
      setCollected({ ...sale, isPrintedHere: isPrintedHere() });
      // Neither this nor the check-in is awaited, so a slow printer doesn't hold back the end of
      // the charge.
      void printPaidReceipt(sale.posOrderId);
      void endCheckIn(sale.posOrderId);
      onCollected?.();
    } catch (failure) {
      hapticError();
      // The order of these cases matters. A payment still noted for this order may have gone
      // through, so that is asked before `mayBeDone`, whose text says that nothing was charged.
      if (failure instanceof LeftToOthers) setError(failure.message);
      else if (failure instanceof ChangedOrder) {
        // The next press compares with this fresh order, so a new total of 6500 passes if it still
        // stands.
        setOrder(failure.order);
        setError(failure.message);
      } else if (unheardPaymentOf(order.id)) setError(UNANSWERED);
      else if (mayBeDone(failure)) setError(NOTHING_SENT);
      else {
        const busy = busyText(failure);
        if (busy) setError(busy);
        else tell(errorToast(failure));
      }
    }
  }

  return {
    ...tenders,
    order,
    /** What has to be entered before anybody can charge. */
    missing,
    /** Nothing until it is paid. */
    collected,
    isPending: isRunning,
    error,
    unheard,
    // Gives no promise back: failures end up in `error`, and `isPending` tells when the charge is
    // over.
    collect: () => void run(collect),
  };
}

const UNANSWERED =
  'No se sabe si el cobro entró. Si el cliente ya pagó, no le pidas otro pago: tocá "Cobrar" de nuevo y se registra una sola vez.';
const NOTHING_SENT =
  'El sistema no responde, así que no se cobró nada. Intentá de nuevo en un momento.';
