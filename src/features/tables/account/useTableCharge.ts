import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { mayBeDone } from '@/core/errors/failedWrite';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { isPaid } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal, owedOrders } from '@/domain/room/tables/accountTotal';
import { accountState, TableChanged } from '@/domain/room/tables/settleTable';
import { refreshAfterSettlement } from '@/domain/room/tables/tableQueries';
import type { DiningTable, SettleTableResult } from '@/domain/room/tables/types';
import { findBegunPayment } from '@/domain/sales/checkout/account/findBegunPayment';
import { leavesDoubt } from '@/domain/sales/checkout/offline/needService';
import { leaveWhileUnderWay } from '@/domain/sales/checkout/payment/colleaguesPayment';
import { refuseOthersCharge } from '@/domain/sales/checkout/payment/refuseOthersCharge';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { OFFLINE_ACCOUNT_BLOCKED } from '@/domain/sales/payments/offlineBlockTexts';
import { readChargeRules } from '@/domain/sales/payments/readChargeRules';
import { tellLostDetails } from '@/domain/sales/payments/tellLostDetails';
import {
  detailsOf,
  hasSameDetails,
  NO_DETAILS,
  OF_OTHER_METHOD,
} from '@/domain/sales/payments/tender/paymentDetails';
import type { OrderPayment } from '@/domain/sales/payments/types';
import {
  noteUnheardCharge,
  type TableCharge,
  unheardChargeOf,
} from '@/domain/sales/payments/unheardTables';
import { accountFailureText } from '@/features/checkout/accountFailureText';
import { type ShownCharge, useAccountCharge } from '@/features/checkout/useAccountCharge';
import {
  failuresLeft,
  isTableHere,
  OTHER_BRANCH,
  shouldCloseAfterSettle,
  type TableAccount,
  whyNothingIsLeft,
} from './tableAccount';
import {
  cashAfter,
  chargeOf,
  isSameCharge,
  outcomeOf,
  restOf,
  type TableOutcome,
  tellOutcome,
} from './tableOutcome';
import {
  followCharge,
  readUnheard,
  shownUnheard,
  tellPaidBefore,
  type UnheardCharge,
} from './unheardCharge';
import { usePricedOrders } from './usePricedOrders';
import { type HeardCharge, useSettlement } from './useSettlement';
import { useTableTender } from './useTableTender';

const UNANSWERED =
  'No se sabe si el cobro entró. Si ya pagaron, no les pidas otro pago: tocá "Cobrar todo" de nuevo y se registra una sola vez.';

type TableChargeInput = {
  table: DiningTable;
  /** The tables joined to it. */
  joined: readonly DiningTable[];
  /** Their open orders, as they change. */
  orders: readonly PosOrder[];
  onSettled: () => void;
  onClose: () => void;
};

type BegunPayment = { orderId: string; payment: OrderPayment };

type ShownAccount = Pick<TableAccount, 'orders'> & {
  /** What was begun for single orders and never completed. Null until somebody could look. */
  begun: readonly BegunPayment[] | null;
  /** What was to pay for all of them, and never had an answer. */
  unheard: UnheardCharge | null;
};

/** Charges all that a table owes with one tender. What is charged is what was in sight. */
export function useTableCharge({ table, joined, orders, onSettled, onClose }: TableChargeInput) {
  const client = useQueryClient();
  const [opened] = useState<ShownAccount>(() => {
    const owed = owedOrders(orders);
    return { orders: owed, begun: null, unheard: shownUnheard(table.id, owed) };
  });
  const { tender, isTipTaken, noteTipTaken } = useTableTender();
  const [failed, setFailed] = useState<SettleTableResult['failed']>([]);
  const priced = usePricedOrders(table, joined, orders);
  const settlement = useSettlement(table.id);

  const sheet = useAccountCharge<ShownAccount>({
    tender,
    opened,
    dueOf: (known) => computeAccountTotal(known.orders),
    read: readFirst,
    explain,
    needsService: OFFLINE_ACCOUNT_BLOCKED,
  });
  const { total, isPricing } = sheet.inSight;
  const { orders: account, begun, unheard } = sheet.account;
  /** One tender pays all of it, so that a single order of a colleague leaves it to them. */
  const largestBill = Math.max(0, ...account.map((order) => computeAccountTotal([order])));
  const userId = useCurrentUser()?.id;
  const waiterId = account.find(({ waiterId }) => waiterId && waiterId !== userId)?.waiterId;

  function explain(failure: unknown): string {
    const isInDoubt = leavesDoubt(failure) && shownUnheard(table.id, account) !== null;
    return isInDoubt ? UNANSWERED : accountFailureText(failure);
  }

  /** False when there is another total to look at first. */
  async function confirmAccount(now: readonly PosOrder[]) {
    if (accountState(now) === accountState(account)) return true;
    sheet.show({ orders: now });
    setFailed((known) => failuresLeft(known, now));
    if (now.length === 0) await explainNothingLeft();
    else sheet.setProblem(new TableChanged().message);
    return false;
  }

  async function explainNothingLeft() {
    await priced.read().catch(() => undefined);
    sheet.setProblem(await whyNothingIsLeft(account, priced.divided()));
  }

  const findBegun = async () => (await Promise.all(account.map(readBegun))).flat();

  async function readFirst(): Promise<ShownAccount> {
    const read = async () => {
      // What a guest's gift card has given lowers the account.
      const begun = await findBegun();
      await tellEarlier();
      const orders = await priced.read();
      return { begun, orders, unheard: await readUnheard(table.id, orders) };
    };
    const now = await pricedInTime(read());
    priced.noteUnpriced(account);
    return now;
  }

  const followTable = useEffectEvent(() => {
    if (sheet.isAtWork() || isPricing) return;
    const now = priced.ordersNow();
    if (!isTableHere(table)) sheet.setProblem(OTHER_BRANCH);
    else if (unheardChargeOf(table.id) && accountState(now) !== accountState(account)) {
      void sheet.attempt(async () => (await tellEarlier()) || confirmAccount(now));
    } else void confirmAccount(now);
  });
  const liveState = accountState(owedOrders(orders));
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another account has to be followed
  useEffect(() => followTable(), [liveState]);
  useEffect(() => followCharge(table.id), [table.id]);

  async function tellEarlier() {
    const known = await settlement.findEarlier();
    if (known) await finishEarlier(known);
    return known !== null;
  }

  /** What the service has left of the last press, for an order that it refused, is no payment of others. */
  const isUntold = ({ orderId, payment }: BegunPayment) =>
    !begun?.some((one) => one.payment.id === payment.id) &&
    !failed.some((one) => one.orderId === orderId);

  async function chargeAll(shown: ShownCharge) {
    setFailed([]);
    const known = await settlement.findEarlier();
    if (known) tellLostDetails(known.charge.payment, tender.details);
    const charge = chargeOf(shown, { orders: account, total, tender });
    // The service has stumbled between two joined tables: the same press pays for the others.
    const isGoingOn = known?.answer.failed.length && isSameCharge(known.charge, charge);
    if (known && !isGoingOn) return finishEarlier(known);
    const [now, found] = await Promise.all([known ? null : priced.read(), findBegun()]);
    if (now && !(await confirmAccount(now))) return refreshAfterSettlement(client);
    const untold = found.filter(isUntold);
    // On a table that was open before, a colleague may be charging one of its orders at this moment.
    if (begun) for (const { payment } of untold) leaveWhileUnderWay(payment);
    sheet.show({ begun: [...(begun ?? []), ...untold] });
    if (untold.length > 0) return hapticError();
    await refuseOthersCharge({ amount: largestBill, waiterId });
    const heard = await settlement
      .send(charge, {
        orders: account,
        dividedIds: priced.divided().map(({ id }) => id),
        found: known?.answer,
      })
      .catch(showIfChanged);
    // What a refused press has left begun may leave no room for this one.
    if (heard?.answer.failed.length) sheet.show({ begun: found });
    if (heard) await finish(heard);
  }

  /** A colleague may have been faster, and then the sum on the screen isn't due any more. */
  async function showIfChanged(refusal: unknown) {
    const isUnchanged =
      mayBeDone(refusal) || (await confirmAccount(await priced.read().catch(() => account)));
    if (isUnchanged) throw refusal;
  }

  /** What the table owes besides may have been charged or cancelled since. */
  async function finishEarlier(known: HeardCharge) {
    await priced.read().catch(() => undefined);
    await finish(known);
  }

  async function finish(heard: HeardCharge) {
    const { charge } = heard;
    /** Who sits there by now. */
    const hasOthers = account.some(({ id }) => !charge.orders.some((one) => one.id === id));
    const isOver = shouldCloseAfterSettle(heard.answer) && !hasOthers;
    const left = isOver ? [] : await priced.read().catch(() => null);
    const outcome = outcomeOf(await settlement.hearAgain(heard, left), charge, left);
    const { result } = outcome;
    noteUnheardCharge(table.id, restOf(outcome, charge));
    if (left && result.settled.length + result.failed.length === 0) {
      await confirmAccount(left);
      return;
    }
    if (hasOthers && outcome.isDone) tellPaidBefore(table.id, outcome, charge);
    else {
      // Only for `ordersHaveCentavos`, by which an order that is paid may still be open.
      const divided = priced.divided().filter((order) => !isPaid(order));
      tellOutcome(outcome, charge, divided, tender);
    }
    onSettled();
    if (!outcome.isDone) return showRest(outcome, charge, left);
    hapticSuccess();
    if (hasOthers && left?.length) sheet.show({ orders: left });
    else onClose();
  }

  /** What is still to be paid, with what is left of the notes. */
  function showRest(outcome: TableOutcome, charge: TableCharge, left: readonly PosOrder[] | null) {
    const { result, paid, tip } = outcome;
    hapticError();
    // The answer names no codes: the office may have just left such bills to others.
    void readChargeRules().catch(() => undefined);
    if (tip > 0) noteTipTaken();
    if (result.settled.length > 0) sheet.forgetPressed();
    sheet.show({
      orders: left ?? account.filter((order) => !paid.some(({ id }) => id === order.id)),
    });
    setFailed(result.failed);
    if (tender.isCashMethod && charge.payment.paymentMethodId === tender.selectedMethodId) {
      tender.setAmountReceived(cashAfter(outcome, charge, tender.amountReceived));
    }
  }

  /** Whoever finishes a payment that had no answer needn't type its voucher again. Another method has another. */
  function selectMethod(id: string) {
    tender.selectMethod(id);
    if (!unheard) return;
    const { payment } = unheard;
    const byOther = { ...payment, ...OF_OTHER_METHOD };
    const isTyped = [{}, payment, byOther].every((told) => !hasSameDetails(tender.details, told));
    if (isTyped) return;
    const told = id === payment.paymentMethodId ? payment : byOther;
    tender.setDetails({ ...NO_DETAILS, ...detailsOf(told) });
  }

  return {
    ...sheet.inSight,
    account,
    begun: begun ?? [],
    unheard,
    waiterId,
    largestBill,
    tender: { ...tender, selectMethod },
    isTipTaken,
    failed,
    charge: () => sheet.charge(chargeAll),
  };
}

async function readBegun({ id: orderId }: PosOrder) {
  const begun = await findBegunPayment(orderId);
  return begun ? [{ orderId, payment: begun.payment }] : [];
}
