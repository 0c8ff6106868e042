import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useOrder } from '@/domain/orders/orderQueries';
import { derivePaymentOfflineId, randomId } from '@/domain/sales/offline-ids/offlineIds';
import { usePosPaymentMethods } from '@/domain/sales/payments/paymentMethodQueries';
import { paymentsQuery } from '@/domain/sales/payments/paymentQueries';
import {
  availableOf,
  isRefundable,
  leftOf,
  type ReturnedUnits,
  withLastCents,
  worthOfUnits,
} from './refundAmounts';
import { useEvidence } from './useEvidence';
import type { Refund, RefundStrategy } from './useRefund';

type RefundScope = 'payment' | 'order';

const SHORTEST_REASON = 3;

/** What is to be given back, and how. */
export function useRefundForm(orderId: string) {
  const branchId = useCurrentBranchId();
  // A colleague may have given some of it back a moment ago.
  const payments = useQuery({ ...paymentsQuery(orderId), refetchOnMount: 'always' });
  const { data: order, isLoading: isOrderLoading } = useOrder(orderId);
  const { data: settings } = useBranchSettings(branchId);
  const { data: methods = [] } = usePosPaymentMethods(true, branchId ?? undefined);
  const evidence = useEvidence(settings?.requireRefundEvidence === true);

  const [scope, setScope] = useState<RefundScope>('payment');
  const [strategy, setStrategy] = useState<RefundStrategy>('MIRROR');
  const [pickedPaymentId, setPickedPaymentId] = useState<string | null>(null);
  const [typedAmount, setTypedAmount] = useState<{ paymentId: string; text: string } | null>(null);
  const [pickedMethodId, setPickedMethodId] = useState<string | null>(null);
  const [units, setUnits] = useState<ReturnedUnits>({});
  const [reason, setReason] = useState('');
  const [sheetId] = useState(randomId);

  const shownLeft = leftOf(payments.data?.items ?? []);
  const refundable = payments.data?.items.filter(isRefundable) ?? [];
  const isSplit = refundable.length > 1;
  const isWhole = isSplit && scope === 'order';
  const payment = isSplit ? refundable.find(({ id }) => id === pickedPaymentId) : refundable[0];
  const available = payment && availableOf(payment);
  const hasUnits = Object.values(units).some((quantity) => quantity > 0);
  const typed = typedAmount?.paymentId === payment?.id ? typedAmount?.text : available?.toString();
  const asked = order && hasUnits ? worthOfUnits(order, units) : Number(typed ?? 0);
  const amount = available ? withLastCents(asked, available) : 0;
  const methodId = pickedMethodId ?? (isWhole ? undefined : payment?.paymentMethodId);

  // Units may be worth more than one of several payments: the server knows what to make of it.
  const isAmountReady = amount > 0 && (hasUnits || available?.greaterThanOrEqualTo(amount));
  const isReasonReady = reason.trim().length >= SHORTEST_REASON;

  // The server answers a known id without a look at the sum, so another sum needs another id.
  const idOf = (...sum: unknown[]) => derivePaymentOfflineId(sheetId, JSON.stringify(sum));

  /** Nothing while something is missing. */
  function toRefund(): Refund | null {
    if (!isReasonReady || evidence.isMissing) return null;
    const photos = { evidenceUrls: evidence.urls.length > 0 ? evidence.urls : undefined };
    const written = { reason: reason.trim(), ...photos };
    if (isWhole) {
      const refundMethodId = strategy === 'SINGLE' ? methodId : undefined;
      if (strategy === 'SINGLE' && !refundMethodId) return null;
      const offlineId = idOf(strategy, refundMethodId);
      return {
        orderId,
        paymentId: null,
        shownLeft,
        body: { strategy, refundMethodId, ...written, offlineId },
      };
    }
    if (!payment || !isAmountReady) return null;
    const items = Object.entries(units)
      .filter(([, quantity]) => quantity > 0)
      .map(([posOrderItemId, quantity]) => ({ posOrderItemId, quantity }));
    return {
      orderId,
      paymentId: payment.id,
      shownLeft,
      body: {
        amount,
        refundMethodId: methodId,
        items: hasUnits ? items : undefined,
        ...written,
        offlineId: idOf(payment.id, amount, methodId, items),
      },
    };
  }

  return {
    isLoading: payments.isLoading || isOrderLoading,
    hasFailed: payments.isError && !payments.data,
    retry: () => void payments.refetch(),
    refundable,
    isSplit,
    isWhole,
    setScope,
    strategy,
    setStrategy,
    payment,
    pickPayment(id: string) {
      if (id === payment?.id) return;
      setPickedPaymentId(id);
      setTypedAmount(null);
    },
    available: available?.toNumber() ?? 0,
    /** The worth of the returned units takes the place of an amount. */
    hasUnits,
    amountText: hasUnits ? String(Math.round(amount)) : typed,
    setAmount: (text: string) => payment && setTypedAmount({ paymentId: payment.id, text }),
    lines: order?.items ?? [],
    units,
    setUnits: (lineId: string, quantity: number) =>
      setUnits((known) => ({ ...known, [lineId]: quantity })),
    methods,
    methodId,
    pickMethod: setPickedMethodId,
    reason,
    setReason,
    evidence,
    refund: toRefund(),
  };
}

export type RefundFormState = ReturnType<typeof useRefundForm>;
