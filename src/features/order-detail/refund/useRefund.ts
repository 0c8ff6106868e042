/*
 * Sends a refund of one payment or of a whole order, with approval where it is needed. `useRefund`
 * asks its questions before everything goes back, then runs the mutation and reports to
 * `onRefunded`. The mutation gives `sendOnce` three steps: `look` compares the payments with what
 * people saw and returns them, `send` posts the refund, and `find` holds fresh payments against
 * the kept ones to tell whether an unanswered refund was done. The note of the last refund is
 * written in `look`, before anything is posted.
 */
import { hashKey, mutationOptions, useMutation } from '@tanstack/react-query';
import type Decimal from 'decimal.js';
import { nullable, number, string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { availabilityKeys, cashMovementKeys, orderKeys, sessionKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { refresh } from '@/core/cache/refresh';
import { listOf, maybe, recordOf } from '@/core/device/storedShapes';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { NotSentError } from '@/core/errors/NotSentError';
import { formatCLP } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { sendOnce } from '@/core/writes/sendOnce';
import { type DishesLeft, dishesLeft, noteDishesLeft } from '@/domain/orders/dishesLeft';
import { useOrder } from '@/domain/orders/orderQueries';
import { orderPath } from '@/domain/orders/ordersApi';
import { useMayTakeStep } from '@/domain/orders/useMayTakeStep';
import { useApprovalFlow } from '@/domain/sales/approvals/useApprovalFlow';
import { leftOf, refundedOf } from '@/domain/sales/payments/leftOf';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { paymentsQuery } from '@/domain/sales/payments/paymentQueries';
import { forgetTaken } from '@/domain/sales/payments/takenJustNow';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { openTillIds } from '@/domain/till/openTillIds';
import { type LastRefund, noteLastRefund } from './lastRefunds';
import { showRefund } from './refundAmounts';
import { NoOwnTillError, OthersRefundError } from './refundErrors';
import { useMayLeaveRest } from './useMayLeaveRest';

/**
 * `SINGLE` needs a `refundMethodId` and `MIRROR` goes without one; `useRefundForm` sees to both.
 */
export type RefundStrategy = 'MIRROR' | 'SINGLE';

type RefundDetails = {
  reason: string;
  refundMethodId?: string;
  evidenceUrls?: readonly string[];
  /** By which the server recognises a refund that it already has. */
  offlineId: string;
};

/**
 * The `amount` key is what tells this from an `OrderRefund`: the code asks `'amount' in body`, so
 * the other type must never get one.
 */
type PaymentRefund = RefundDetails & {
  amount: number;
  items?: readonly { posOrderItemId: string; quantity: number }[];
};

type OrderRefund = RefundDetails & { strategy: RefundStrategy };

export type Refund = {
  orderId: string;
  /** Null for the whole order. */
  paymentId: string | null;
  /** The methods that it was paid with. */
  paidWith: readonly string[];
  /** What the order had left to give back when people decided. */
  shownLeft: Decimal;
  /** What it came to. */
  shownBill: Pick<LastRefund, 'total' | 'discount'>;
  /** Where dishes go back. */
  left?: DishesLeft;
  /**
   * An `OrderRefund` goes with a null `paymentId`, a `PaymentRefund` with a named one. The types
   * don't tie them together, yet the path follows the id and the sum follows the body.
   */
  body: PaymentRefund | OrderRefund;
};

/**
 * Headers are there only once a PIN was approved, and the mutation reads their mere presence as
 * approval.
 */
type RefundRequest = Refund & { headers?: Record<string, string> };

/**
 * Has to match what `look` returns, because `find` works with it when the answer never came.
 */
const sentRefund = type({
  paymentId: nullable(string()),
  amount: nullable(number()),
  left: maybe(dishesLeft),
  payments: listOf(recordOf<OrderPayment>()),
});

const refundMutation = mutationOptions({
  mutationFn({ orderId, paymentId, left, body, headers, ...shown }: RefundRequest, { client }) {
    const action = paymentId === null ? 'refund-order' : `${encodeURIComponent(paymentId)}/refund`;
    const amount = 'amount' in body ? body.amount : null;
    const isApproved = headers !== undefined;
    const readPayments = async () => (await readNow(client, paymentsQuery(orderId))).items;
    // `content` blanks the offline id, so the same refund asked for under a new id still hashes
    // alike.
    return sendOnce({
      target: `refund ${orderId}`,
      attempt: body.offlineId,
      doneText: `El reembolso anterior${amount === null ? '' : ` de ${formatCLP(amount)}`}, que quedó sin respuesta, sí se hizo. Si falta otro, procesalo ahora.`,
      kept: sentRefund,
      content: hashKey([paymentId, { ...body, offlineId: null }]),
      async look() {
        const payments = await readPayments();
        // With 10000 shown and 7000 left now, 3000 has gone back elsewhere and nothing is sent. A
        // payment added meanwhile makes this negative, which doesn't stop the refund.
        const gone = shown.shownLeft.minus(leftOf(payments));
        // Also while somebody fetched the manager who has approved it.
        if (gone.greaterThan(0)) {
          throw new OthersRefundError(
            `Mientras tanto se devolvieron ${formatCLP(gone)} de esta orden. Si falta otro reembolso, procesalo ahora.`,
          );
        }
        // `refundedBefore` must be read before the post, or it would count this refund too. A
        // whole order has no amount of its own, so all that was left stands in.
        noteLastRefund(orderId, {
          amount: amount ?? shown.shownLeft.toNumber(),
          refundedBefore: refundedOf(payments).toNumber(),
          ...shown.shownBill,
        });
        return { paymentId, amount, left, payments };
      },
      async find({ payments, ...sent }) {
        // Null, not false, when the payments don't show the refund.
        const isDone = showRefund(await readPayments(), payments, sent);
        // `send` notes the dishes only after an answer, so a refund found afterwards has to do it
        // here.
        if (isDone && sent.left) noteDishesLeft(orderId, sent.left);
        return isDone || null;
      },
      async send(patience, offlineId) {
        // `offlineId` stands after the spread, so the id handed in by `sendOnce` wins over the one
        // in `body`.
        const answer = await apiClient
          .post(orderPath(orderId, `payments/${action}`), {
            json: { ...body, offlineId },
            headers,
            ...patience,
          })
          .json<unknown>();
        if (left) noteDishesLeft(orderId, left);
        return answer;
      },
      isKnownById: true,
      // The second sending finds its approval used up.
      isEcho: (error) => isApproved && httpStatusOf(error) === 403,
    }).catch(async (error) => {
      // The note goes only where the refund surely failed; one that may be done keeps it.
      if (!mayBeDone(error) && !(error instanceof NotSentError)) noteLastRefund(orderId, null);
      const hasNoTill = extractErrorCode(error) === 'POS_SESSION_NOT_OPEN';
      // Other tills are looked up for this one refusal only. If none is open, the server's own
      // error goes on unchanged.
      const others = hasNoTill ? await openTillIds(client, undefined) : [];
      throw others.length > 0 ? new NoOwnTillError(error) : error;
    });
  },
  // Caches are refreshed after failures too, since the money may have gone back without an answer.
  // A request for approval is no end yet: the refund is still to run with its PIN.
  onSettled(_answer, error, { orderId }, _before, { client }) {
    if (isApprovalRequiredError(error)) return;
    forgetTaken(orderId);
    refresh(
      client,
      orderKeys.detail(orderId),
      orderKeys.lists(),
      sessionKeys.all,
      cashMovementKeys.all,
      availabilityKeys.all,
    );
  },
});

/**
 * With 10000 left, an amount of 10000 or more is everything and 4000 isn't. A body without an
 * amount always is.
 */
const isOfEverything = ({ shownLeft, body }: Refund) =>
  !('amount' in body) || shownLeft.lessThanOrEqualTo(body.amount);

/** Gives money back, for which a manager's PIN may be needed. */
export function useRefund(orderId: string, onRefunded: (isAll: boolean) => unknown) {
  const { mutateAsync: giveBack } = useMutation(refundMutation);
  const { data: order } = useOrder(orderId);
  const { data: methods = [] } = usePosPaymentMethods(true, useCurrentBranchId() ?? undefined);
  const mayTakeStep = useMayTakeStep(order, { showsDishes: false });
  const mayLeaveRest = useMayLeaveRest(order);
  // A partial refund runs without questions. For everything, `mayTakeStep` is asked only after
  // `mayLeaveRest` has agreed.
  return useApprovalFlow({
    action: 'POS_REFUND',
    // An order ends with the last of its money.
    mayRun: async (refund) =>
      !isOfEverything(refund) || ((await mayLeaveRest()) && mayTakeStep('refund')),
    // `onRefunded` is awaited after the refund, so it doesn't run when `giveBack` rejects.
    async mutationFn(refund: Refund, headers?: Record<string, string>) {
      await giveBack({ ...refund, headers });
      await onRefunded(isOfEverything(refund));
    },
    describe({ body, paidWith, shownLeft }) {
      const sum = formatCLP('amount' in body ? body.amount : shownLeft);
      const nameOf = (id?: string) => methods.find((method) => method.id === id)?.name;
      const method = nameOf(body.refundMethodId);
      // What was paid by card may leave the drawer as cash.
      const others = paidWith
        .filter((id) => id !== body.refundMethodId)
        .map((id) => nameOf(id) ?? 'otro medio');
      // Paid with Efectivo and twice with Débito, then returned as Efectivo, this names Débito
      // once. Without a chosen method there is nothing to contrast, and the part drops out.
      const paid = method && others.length > 0 && `se pagó con ${[...new Set(others)].join(' y ')}`;
      return [`Se devuelven ${sum}`, method, paid].filter(Boolean).join(' · ');
    },
    buildContext: ({ body }) => body,
  });
}
