import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { mayBeDone } from '@/core/errors/failedWrite';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUser } from '@/core/session/currentUserStore';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal, owedOrders } from '@/domain/room/tables/accountTotal';
import {
  accountState,
  findSettlement,
  TableChanged,
  type TableSettlement,
} from '@/domain/room/tables/settleTable';
import { refreshAfterSettlement, useSettleTable } from '@/domain/room/tables/tableQueries';
import type { DiningTable, SettleTableResult } from '@/domain/room/tables/types';
import { findBegunPayment } from '@/domain/sales/checkout/account/findBegunPayment';
import { changeToCount } from '@/domain/sales/checkout/end/tellCharged';
import { refuseOthersCharge } from '@/domain/sales/checkout/payment/refuseOthersCharge';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { noteChangeGiven } from '@/domain/sales/payments/changeGiven';
import { cashGiven, cashLeft } from '@/domain/sales/payments/exactCash';
import { OFFLINE_ACCOUNT_BLOCKED } from '@/domain/sales/payments/offlineBlockTexts';
import { paymentBody } from '@/domain/sales/payments/paymentBody';
import { tellLostReference } from '@/domain/sales/payments/tellLostReference';
import { tellPaidInExcess } from '@/domain/sales/payments/tellPaidInExcess';
import { type EnteredTender, useOwnTender } from '@/domain/sales/payments/tender/useTender';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { accountFailureText } from '@/features/checkout/accountFailureText';
import { type ShownCharge, useAccountCharge } from '@/features/checkout/useAccountCharge';
import { printPaidReceipts } from '@/printing/orders/paidReceipt';
import {
  buildSettleToast,
  failuresLeft,
  isTableHere,
  OTHER_BRANCH,
  readTableAccount,
  shouldCloseAfterSettle,
  type TableAccount,
} from './tableAccount';
import { tellOtherSum } from './tellOtherSum';
import { noteUnheardCharge, type UnheardCharge, unheardChargeOf } from './unheardCharge';

const NOTHING_LEFT =
  'Esta mesa ya no tiene nada por cobrar: se pagó, se anuló o se movió mientras tanto. Si recibiste un pago, devolvelo.';
const UNANSWERED =
  'No se sabe si el cobro entró. Cuando vuelva la conexión, tocá de nuevo: primero se revisa qué falta pagar.';

type TableChargeInput = {
  table: DiningTable;
  /** The tables joined to it. */
  joined: readonly DiningTable[];
  /** Their open orders, as they change. */
  orders: readonly PosOrder[];
  onSettled: () => void;
  onClose: () => void;
};

type ShownAccount = Pick<TableAccount, 'orders'> & {
  /** What was begun for single orders and never completed. */
  begun: readonly { orderId: string; payment: OrderPayment }[];
  /** What was to pay for all of them, and never had an answer. */
  unheard: UnheardCharge | null;
};

/** One press, with what was in sight. */
type Attempt = { settlement: TableSettlement; total: number; cash: number; methodName: string };

/** Charges all that a table owes with one tender. What is charged is what was in sight. */
export function useTableCharge({ table, joined, orders, onSettled, onClose }: TableChargeInput) {
  const client = useQueryClient();
  const { mutateAsync: settle } = useSettleTable();
  const entered = useOwnTender({
    occasion: 'table',
    isAskedFor: true,
    alwaysTakesReference: true,
  });
  /** It went with the first orders, and the others must not pay it again. */
  const [isTipTaken, setTipTaken] = useState(false);
  const tender = isTipTaken ? withoutTip(entered) : entered;
  const [failed, setFailed] = useState<SettleTableResult['failed']>([]);
  /** The account as it was when it got the promotions in force. */
  const priced = useRef<TableAccount>({ orders: [], dividedIds: [] });
  /** The same orders without them, which the table's list may still hold. */
  const unpriced = useRef<readonly PosOrder[]>([]);
  /** Nobody knows what came of it. */
  const unanswered = useRef<Attempt | null>(null);

  const sheet = useAccountCharge<ShownAccount>({
    tender,
    opened: { orders: owedOrders(orders), begun: [], unheard: null },
    dueOf: (known) => computeAccountTotal(known.orders),
    read: readFirst,
    explain: (failure) => (unanswered.current ? UNANSWERED : accountFailureText(failure)),
    needsService: OFFLINE_ACCOUNT_BLOCKED,
  });
  const { total, isPricing } = sheet.inSight;
  const { orders: account, begun, unheard } = sheet.account;
  const userId = useCurrentUser()?.id;
  /** One tender pays all of it, so that a single order of a colleague leaves it to them. */
  const largestBill = Math.max(0, ...account.map((order) => computeAccountTotal([order])));
  const waiterId = account.find(({ waiterId }) => waiterId && waiterId !== userId)?.waiterId;

  /** False when there is another total to look at first. */
  function confirmAccount(now: readonly PosOrder[]) {
    if (accountState(now) === accountState(account)) return true;
    sheet.show({ orders: now });
    setFailed((known) => failuresLeft(known, now));
    sheet.setProblem(now.length > 0 ? new TableChanged().message : NOTHING_LEFT);
    return false;
  }

  async function readAccount() {
    priced.current = await readTableAccount(table, joined, priced.current.orders);
    return priced.current.orders;
  }

  async function readFirst(): Promise<ShownAccount> {
    const read = async () => {
      const found = account.map(async ({ id: orderId }) => {
        const begun = await findBegunPayment(orderId);
        return begun ? [{ orderId, payment: begun.payment }] : [];
      });
      // What a guest's gift card has given lowers the account.
      const begun = (await Promise.all(found)).flat();
      const orders = await readAccount();
      return { begun, orders, unheard: await unheardChargeOf(table.id, orders) };
    };
    const now = await pricedInTime(read());
    unpriced.current = account;
    return now;
  }

  function ordersNow() {
    const isUnpriced = (order: PosOrder) =>
      unpriced.current.some((one) => accountState([one]) === accountState([order]));
    const current = (order: PosOrder) => priced.current.orders.filter(({ id }) => id === order.id);
    return owedOrders(orders).flatMap((order) => (isUnpriced(order) ? current(order) : [order]));
  }

  const followTable = useEffectEvent(() => {
    if (sheet.isAtWork() || isPricing) return;
    const now = ordersNow();
    if (!isTableHere(table)) sheet.setProblem(OTHER_BRANCH);
    else if (unanswered.current && accountState(now) !== accountState(account)) {
      void sheet.attempt(async () => (await findEarlier()) || confirmAccount(now));
    } else confirmAccount(now);
  });
  const liveState = accountState(owedOrders(orders));
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another account has to be followed
  useEffect(() => followTable(), [liveState]);

  /** Whether the last attempt was paid after all. */
  async function findEarlier() {
    const earlier = unanswered.current;
    const found = earlier && (await findSettlement(earlier.settlement));
    if (!found) return false;
    refreshAfterSettlement(client);
    tellLostReference(earlier.settlement.payment.reference, tender.reference);
    await finish(found, earlier);
    return true;
  }

  async function chargeAll(shown: ShownCharge) {
    setFailed([]);
    if (await findEarlier()) return;
    if (!confirmAccount(await readAccount())) return refreshAfterSettlement(client);
    await refuseOthersCharge({ amount: largestBill, waiterId });
    const { dividedIds } = priced.current;
    const settlement = { payment: paymentBody('table', shown), orders: account, dividedIds };
    const methodName = tender.methodName ?? '';
    const attempt = { settlement, total, cash: cashGiven(tender, total), methodName };
    const hear = noteUnheardCharge(table.id, settlement);
    const answer = await settle(settlement).catch(async (error: unknown) => {
      unanswered.current = mayBeDone(error) ? attempt : null;
      if (!unanswered.current) hear();
      const now = unanswered.current ? account : await readAccount().catch(() => account);
      // A colleague was faster, and the sum on the screen isn't due any more.
      if (!confirmAccount(now)) return null;
      throw error;
    });
    if (!answer) return;
    hear();
    await finish(answer, attempt);
  }

  /** Of the orders that weren't paid a moment ago, the request may have been on its way. */
  async function hearAgain(
    heard: SettleTableResult,
    left: readonly PosOrder[] | null,
    attempt: Attempt,
  ) {
    if (!left || failuresLeft(heard.failed, left).length === heard.failed.length) return heard;
    unanswered.current = attempt;
    return { ...heard, ...(await findSettlement(attempt.settlement)) };
  }

  async function finish(heard: SettleTableResult, attempt: Attempt) {
    const { payment, orders: sent } = attempt.settlement;
    const left = shouldCloseAfterSettle(heard) ? [] : await readAccount().catch(() => null);
    const answer = await hearAgain(heard, left, attempt);
    unanswered.current = null;
    const result = left ? { ...answer, failed: failuresLeft(answer.failed, left) } : answer;
    if (left && result.settled.length + result.failed.length === 0) return confirmAccount(left);
    const isDone = shouldCloseAfterSettle(result);
    const isOpen = ({ id }: PosOrder) => result.failed.some(({ orderId }) => orderId === id);
    const tip = result.settled.length > 0 ? (payment.tip ?? 0) : 0;
    const shown = toDecimal(computeAccountTotal(sent.filter((order) => !isOpen(order))))
      .plus(tip)
      .toNumber();
    const booked = Number(answer.total);
    // The server may tell the sum without its tip.
    const isAsShown = [shown, shown - tip].some((sum) => isSameSum(sum, booked));
    // What is left of the notes pays the rest.
    if (isAsShown || (!isDone && attempt.cash > 0)) {
      const change = isDone ? changeOf(result, attempt) : null;
      addToast({ ...buildSettleToast(result, formatCLP), ...change });
    } else void tellOtherSum({ ...attempt, shown, booked });
    onSettled();
    const isFailed = ({ id }: PosOrder) => answer.failed.some(({ orderId }) => orderId === id);
    const paid = sent.filter((order) => !isFailed(order));
    // Their cash was given for all of them together.
    const last = isDone && paid.at(-1);
    if (last) noteChangeGiven(last.id, isAsShown ? attempt.total : booked, attempt.cash);
    void printPaidReceipts(paid);
    for (const { id } of paid) void tellPaidInExcess(id);
    if (isDone) {
      hapticSuccess();
      return onClose();
    }
    hapticError();
    if (tip > 0) setTipTaken(true);
    if (result.settled.length > 0) sheet.forgetPressed();
    sheet.show({ orders: left ?? account.filter(isFailed) });
    setFailed(result.failed);
    if (tender.isCashMethod && payment.paymentMethodId === tender.selectedMethodId) {
      tender.setAmountReceived(
        isAsShown ? cashLeft(tender.amountReceived, shown) : cashLeft(String(attempt.cash), booked),
      );
    }
  }

  return {
    ...sheet.inSight,
    account,
    begun,
    unheard,
    waiterId,
    largestBill,
    tender,
    isTipTaken,
    failed,
    charge: () => sheet.charge(chargeAll),
  };
}

/** The sheet closes while it is being counted out. */
function changeOf(result: SettleTableResult, { total, cash }: Attempt) {
  const change = changeToCount(total, cash);
  if (!change) return null;
  const remark = buildSettleToast(result).description;
  return {
    description: [change.text, remark].filter(Boolean).join('. '),
    timeout: result.isRefused ? 0 : change.timeout,
    isCounted: true,
  };
}

const withoutTip = (tender: EnteredTender): EnteredTender => ({
  ...tender,
  tipsEnabled: false,
  tipMandatory: false,
  tip: 0,
  tipProblem: null,
  shown: tender.shown && { ...tender.shown, tip: 0 },
});
