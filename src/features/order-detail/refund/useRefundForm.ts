import { useQuery } from '@tanstack/react-query';
import Decimal from 'decimal.js';
import { useState } from 'react';
import { wholePesosText } from '@/core/money/wholePesosText';
import { derivePaymentOfflineId, randomId } from '@/core/offline-ids/offlineIds';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useActiveLoyaltyProgram } from '@/domain/guests/loyalty/loyaltyQueries';
import { dishesLeftAfter } from '@/domain/orders/dishesLeft';
import { paidHere } from '@/domain/orders/online/paidOnWeb';
import { isClosed } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';
import { isFinalStatus } from '@/domain/orders/orderStatus';
import { availableOf, isPaymentRefundable, leftOf } from '@/domain/sales/payments/leftOf';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { paymentsQuery } from '@/domain/sales/payments/paymentQueries';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import { mayBeCooking } from './mayBeCooking';
import { amountOf, orderDiscount, sumOf, withLastCents } from './refundAmounts';
import { useRefundDiscount } from './refundDiscounts';
import { useEvidence } from './useEvidence';
import type { Refund, RefundStrategy } from './useRefund';
import { useTaxRatesOf } from './useTaxRatesOf';
import { useUncookedProducts } from './useUncookedProducts';
import { type ReturnedUnits, worthOfUnits } from './worthOfUnits';

type RefundScope = 'payment' | 'order';

const SHORTEST_REASON = 3;
const NO_UNITS = JSON.stringify([]);

/** What is to be given back, and how. */
export function useRefundForm(orderId: string) {
  const branchId = useCurrentBranchId();
  // A colleague may have given some of it back a moment ago.
  const payments = useQuery({ ...paymentsQuery(orderId), refetchOnMount: 'always' });
  const { data: order, isLoading: isOrderLoading } = useOrder(orderId);
  const refundDiscount = useRefundDiscount(orderId);
  const { data: settings } = useBranchSettings(branchId);
  const { data: methods = [] } = usePosPaymentMethods(true, branchId ?? undefined);
  const { data: loyalty } = useActiveLoyaltyProgram();
  const taxRates = useTaxRatesOf(order);
  const uncooked = useUncookedProducts(order);
  const evidence = useEvidence(settings?.requireRefundEvidence === true);

  const [scope, setScope] = useState<RefundScope>('payment');
  const [strategy, setStrategy] = useState<RefundStrategy>('MIRROR');
  const [pickedPaymentId, setPickedPaymentId] = useState<string | null>(null);
  const [typedAmounts, setTypedAmounts] = useState<Readonly<Record<string, string>>>({});
  const [pickedMethodId, setPickedMethodId] = useState<string | null>(null);
  const [units, setUnits] = useState<ReturnedUnits>({});
  const [reason, setReason] = useState('');
  const [firstId, setFirstId] = useState(randomId);

  const shownLeft = leftOf(payments.data?.items ?? []);
  const givenBack = sumOf((payments.data?.items ?? []).map((one) => amountOf(one.refundedAmount)));
  const refundable = payments.data?.items.filter(isPaymentRefundable) ?? [];
  const isSplit = refundable.length > 1;
  // Services may leave a payment of $0 as it was: what has gone back brings its points only once.
  const isFree = refundable.length > 0 && shownLeft.isZero() && !isFinalStatus(order?.status);
  const isWhole = isFree || (isSplit && scope === 'order');
  const payment = isSplit ? refundable.find(({ id }) => id === pickedPaymentId) : refundable[0];
  const available = payment && availableOf(payment);
  const items = Object.entries(units)
    .filter(([, quantity]) => quantity > 0)
    .map(([posOrderItemId, quantity]) => ({ posOrderItemId, quantity }));
  const sold = order && {
    ...order,
    discountTotal: amountOf(order.discountTotal).minus(refundDiscount).toFixed(2),
  };
  const returned =
    sold && items.length > 0
      ? worthOfUnits(sold, units, { taxRateOf: taxRates.of, givenBack, left: shownLeft })
      : null;
  // Once other units go back, what was typed for the earlier ones says nothing.
  const amountKey = JSON.stringify(items);
  const typed = typedAmounts[amountKey];
  const asked = typed === undefined ? (returned?.worth ?? available) : typed;
  const most = Decimal.min(available ?? 0, returned?.most ?? Number.POSITIVE_INFINITY);
  const amount = available
    ? withLastCents(Number(asked), typed === undefined ? available : most)
    : 0;

  const isAll = isWhole || shownLeft.lessThanOrEqualTo(amount);
  // An order doesn't tell where its discount came from.
  const mayHoldPoints = sold !== undefined && orderDiscount(sold).greaterThan(0);

  // Another device may have taken off what went back from there. Services that go on counting it never ask for that.
  const mayDiscountBeRefund =
    order !== undefined &&
    returned !== null &&
    returned.most > returned.worth &&
    givenBack.greaterThan(refundDiscount) &&
    shownLeft.greaterThanOrEqualTo(paidHere(order));

  // Units may be worth more than one of several payments: the server knows what to make of it.
  const isAmountReady =
    amount > 0 && ((returned && typed === undefined) || most.greaterThanOrEqualTo(amount));

  const payers = isWhole ? refundable : payment ? [payment] : [];
  const tip = payers.reduce((sum, payer) => sum.plus(payer.tip ?? 0), new Decimal(0));
  // A refund names no gift card or voucher: money reaches the one that it came from, and no other.
  const waysBack = methods.filter(
    ({ id, type }) =>
      tenderKind(type).mustSend === null ||
      payers.every(({ paymentMethodId }) => paymentMethodId === id),
  );
  const methodId =
    waysBack.find(({ id }) => id === pickedMethodId)?.id ??
    (isWhole ? undefined : payment?.paymentMethodId);
  const isReasonReady = reason.trim().length >= SHORTEST_REASON;

  // The server answers a known id without a look at the sum, so another sum needs another id.
  const idOf = (...sum: unknown[]) => derivePaymentOfflineId(firstId, JSON.stringify(sum));

  /** Nothing while something is missing. */
  function toRefund(): Refund | null {
    if (!isReasonReady || evidence.isMissing) return null;
    const photos = { evidenceUrls: evidence.urls.length > 0 ? evidence.urls : undefined };
    const written = { reason: reason.trim(), ...photos };
    const shownBill = {
      total: amountOf(order?.total).toNumber(),
      discount: amountOf(order?.discountTotal).toNumber(),
    };
    const shown = { shownLeft, shownBill };
    const paidWith = payers.map(({ paymentMethodId }) => paymentMethodId);
    if (isWhole) {
      const refundMethodId = strategy === 'SINGLE' ? methodId : undefined;
      if (strategy === 'SINGLE' && !refundMethodId) return null;
      const offlineId = idOf(strategy, refundMethodId);
      return {
        orderId,
        paymentId: null,
        paidWith,
        ...shown,
        body: { strategy, refundMethodId, ...written, offlineId },
      };
    }
    if (!payment || !isAmountReady) return null;
    return {
      orderId,
      paymentId: payment.id,
      paidWith,
      ...shown,
      left: order && returned ? dishesLeftAfter(order, units) : undefined,
      body: {
        amount,
        refundMethodId: methodId,
        items: returned ? items : undefined,
        ...written,
        offlineId: idOf(payment.id, amount, methodId, items),
      },
    };
  }

  /** Whether somebody may still have to make one of the dishes that go back. */
  function isForKitchen(): boolean {
    const lines = order?.items ?? [];
    const back = isAll ? lines : lines.filter(({ id }) => (units[id] ?? 0) > 0);
    const isForCooks = back.some(({ productId }) => !uncooked.has(productId));
    return isForCooks && order !== undefined && mayBeCooking(order);
  }

  return {
    isLoading: payments.isLoading || isOrderLoading || taxRates.isLoading,
    hasFailed: payments.isError && !payments.data,
    retry: () => void payments.refetch(),
    refundable,
    /** Nothing is owed of it any more, whatever goes back. */
    isClosed: isClosed(order?.status),
    /** What the customer has paid besides, which can't go back from here. */
    paidOnWeb: order?.paidOnWeb ?? 0,
    isSplit,
    /** Nothing was paid for it: the whole order goes back, with the points that it took. */
    isFree,
    isWhole,
    setScope,
    strategy,
    setStrategy,
    payment,
    pickPayment(id: string) {
      if (id === payment?.id) return;
      setPickedPaymentId(id);
      setTypedAmounts({});
    },
    /** What the customer gave on top, which stays with the staff. */
    tip: tip.toNumber(),
    /** What the customer may have redeemed, which comes back with the last of the money only. */
    keptLoyalty: loyalty && mayHoldPoints && !isAll ? loyalty.type : null,
    /** Whether only people can tell if the returned units have cost their full price. */
    mayDiscountBeRefund,
    /** The most that can go back. */
    most: most.toNumber(),
    /**
     * Where the order tells what was paid for the returned units, nobody has to correct it, unless this payment
     * can't give back that much.
     */
    isAmountFixed:
      returned !== null && returned.most === returned.worth && most.equals(returned.worth),
    amountText: typed ?? wholePesosText(returned ? amount : available?.toString()),
    setAmount: (text: string) => setTypedAmounts((known) => ({ ...known, [amountKey]: text })),
    lines: order?.items ?? [],
    units,
    setUnits: (lineId: string, quantity: number) =>
      setUnits((known) => ({ ...known, [lineId]: quantity })),
    methods,
    waysBack,
    methodId,
    pickMethod: setPickedMethodId,
    reason,
    setReason,
    evidence,
    refund: toRefund(),
    isForKitchen,
    /** Nobody gives back more by only pressing again. */
    startAnother() {
      // The server would answer the same again with the refund that it has.
      setFirstId(randomId());
      setUnits({});
      setTypedAmounts({ [NO_UNITS]: '' });
    },
  };
}

export type RefundFormState = ReturnType<typeof useRefundForm>;
