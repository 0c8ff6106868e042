/*
 * Gives money or goods back on an existing order, and puts cash into the drawer. Each opener first
 * looks up whether the work was done before, so a desk opened again does not repeat it. The
 * refund, void and line discount desks leave that memory to once: they pass done to the feature's
 * hook, and once reports whether it was called. The movement desk keeps its own flag.
 */
import { queryClient } from '@/core/cache/queryClient';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { fetchPayments } from '@/domain/sales/payments/paymentQueries';
import { cashMovementsQuery } from '@/domain/till/cashMovementQueries';
import { useLineDiscount } from '@/features/order-detail/line-discount/useLineDiscount';
import { refundErrorToast } from '@/features/order-detail/refund/refundErrors';
import { useRefund } from '@/features/order-detail/refund/useRefund';
import { useRefundForm } from '@/features/order-detail/refund/useRefundForm';
import { useVoidOrder } from '@/features/order-detail/void/useVoidOrder';
import { useCashMovementForm } from '@/features/till/movements/useCashMovementForm';
import { openScreen } from '../openScreen';
import { type Desk, LINE_DISCOUNT, type Task } from './Desk';
import { FREE, isToldDone, once, SAID_IN_NOTICES } from './once';

const MOVEMENT = 5000;

/** Gives a payment back, or a part of it, in cash. */
export async function openRefundDesk({ orderId = '', choice }: Task): Promise<Desk> {
  // Only the first payment of the order is considered. A refund named in the choice takes
  // precedence over the payment's full amount.
  const [payment] = (await fetchPayments(orderId)).items;
  const sum = choice.refund ?? Number(payment?.amount);
  // Money that leaves the till is negative, so a refund of 3000 is asked as -3000.
  const ask = { from: 'refund', sum: -sum, method: 'Efectivo' };
  // An earlier refund of just a part already counts as done.
  return once(ask, Number(payment?.refundedAmount) > 0, (done) => {
    const screen = openScreen(() => ({
      form: useRefundForm(orderId),
      refund: useRefund(orderId, done),
    }));
    return {
      async press() {
        await screen.until(({ form }) => !form.isLoading);
        await screen.after(({ form }) => form.setReason('Plato frío'));
        await screen.after(({ form }) => form.setAmount(String(sum)));
        // The form offers a refund once the amount is usable. An empty refundable list ends the
        // wait as well, since no refund could then appear.
        const { form, refund } = await screen.until(
          (sheet) => sheet.form.refund !== null || sheet.form.refundable.length === 0,
        );
        // The one before has arrived since the order was looked up.
        if (form.refundable.length === 0) throw new Error('There is nothing left to give back');
        if (form.refund) {
          // The rejection is turned into a toast before isToldDone reads the notices; the other
          // order would miss what this attempt said.
          await refund.run(form.refund).catch((error) => addToast(refundErrorToast(error)));
          if (isToldDone()) done();
        }
        // once ignores this value and returns its own flag, so true here does not mean that the
        // refund went through.
        return true;
      },
      problem: SAID_IN_NOTICES,
    };
  });
}

export async function openVoidDesk({ orderId = '' }: Task): Promise<Desk> {
  const { status } = await fetchOrderById(orderId);
  // done is called from within the hook alone, so a caught rejection does not mark the order as
  // voided here.
  return once(FREE, status === 'VOIDED', (done) => {
    const screen = openScreen(() => useVoidOrder(orderId, done));
    return {
      async press() {
        const voiding = await screen.now();
        await voiding.run({ reason: 'Se fueron' }).catch((error) => addToast(errorToast(error)));
        return true;
      },
      problem: SAID_IN_NOTICES,
    };
  });
}

export async function openLineDiscountDesk({ orderId = '' }: Task): Promise<Desk> {
  const [item] = (await fetchOrderById(orderId)).items;
  // Later code needs the id and totals of the first line, so an order without lines stops here.
  if (!item) throw new Error('The order has no lines');
  return once(FREE, Number(item.discountTotal) > 0, (done) => {
    const line = { orderId, itemId: item.id, itemLineTotal: Number(item.lineTotal) };
    const screen = openScreen(() => useLineDiscount(line, done));
    return {
      async press() {
        await screen.after(({ fields }) => fields.changeValue(String(LINE_DISCOUNT)));
        await screen.after(({ apply }) => apply());
        // apply is not awaited for its result; the end of isPending marks when notices can be
        // read.
        await screen.until(({ isPending }) => !isPending);
        if (isToldDone()) done();
        return true;
      },
      problem: SAID_IN_NOTICES,
    };
  });
}

/** Puts change into the drawer. */
export async function openMovementDesk(): Promise<Desk> {
  const sessionId = useSessionStore.getState().activeSession?.id ?? '';
  const { items } = await queryClient.fetchQuery(cashMovementsQuery(sessionId));
  // Any movement already in the session counts, whatever its amount.
  let isDone = items.length > 0;
  const onRegistered = () => {
    isDone = true;
  };
  const screen = openScreen(() => useCashMovementForm(sessionId, { onRegistered }));
  return {
    ask: async () => (isDone ? null : { from: 'movement', sum: MOVEMENT, method: 'Efectivo' }),
    async press() {
      await screen.after((form) => form.setAmount(String(MOVEMENT)));
      await (await screen.now()).submit('CASH_IN');
      const { error } = await screen.settled();
      // The flag can only go from false to true. If onRegistered has not set it, an error or
      // notice saying that the earlier press went through does.
      isDone ||= isToldDone(error ?? '');
      return isDone;
    },
    problem: async () => (await screen.settled()).error,
  };
}
