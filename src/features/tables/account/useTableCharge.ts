import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { mayBeDone, mayPassLater } from '@/core/errors/failedWrite';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { useCurrentUser } from '@/core/session/currentUserStore';
import type { PosOrder } from '@/domain/orders/types';
import { computeAccountTotal, owedOrders } from '@/domain/room/tables/accountTotal';
import { accountState, findSettlement, TableChanged } from '@/domain/room/tables/settleTable';
import { refreshAfterSettlement, useSettleTable } from '@/domain/room/tables/tableQueries';
import type { DiningTable, SettleTableResult } from '@/domain/room/tables/types';
import { findBegunPayment } from '@/domain/sales/checkout/account/findBegunPayment';
import { refuseOthersCharge } from '@/domain/sales/checkout/payment/refuseOthersCharge';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { OFFLINE_ACCOUNT_BLOCKED } from '@/domain/sales/payments/offlineBlockTexts';
import { tellLostReference } from '@/domain/sales/payments/tellLostReference';
import { type EnteredTender, useOwnTender } from '@/domain/sales/payments/tender/useTender';
import type { OrderPayment } from '@/domain/sales/payments/types';
import {
  noteChargeFirst,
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
import { cashAfter, chargeOf, isSameCharge, outcomeOf, restOf, tellOutcome } from './tableOutcome';
import {
  followCharge,
  readUnheard,
  shownUnheard,
  tellPaidBefore,
  type UnheardCharge,
} from './unheardCharge';
import { usePricedOrders } from './usePricedOrders';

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

type ShownAccount = Pick<TableAccount, 'orders'> & {
  /** What was begun for single orders and never completed. */
  begun: readonly { orderId: string; payment: OrderPayment }[];
  /** What was to pay for all of them, and never had an answer. */
  unheard: UnheardCharge | null;
};

/** Charges all that a table owes with one tender. What is charged is what was in sight. */
export function useTableCharge({ table, joined, orders, onSettled, onClose }: TableChargeInput) {
  const client = useQueryClient();
  const [opened] = useState<ShownAccount>(() => {
    const owed = owedOrders(orders);
    return { orders: owed, begun: [], unheard: shownUnheard(table.id, owed) };
  });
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
  const priced = usePricedOrders(table, joined, orders);
  /** Nobody could look yet what came of the last charge. */
  const isInDoubt = useRef(opened.unheard !== null);

  const sheet = useAccountCharge<ShownAccount>({
    tender,
    opened,
    dueOf: (known) => computeAccountTotal(known.orders),
    read: readFirst,
    explain: (failure) => (isInDoubt.current ? UNANSWERED : accountFailureText(failure)),
    needsService: OFFLINE_ACCOUNT_BLOCKED,
  });
  const { total, isPricing } = sheet.inSight;
  const { orders: account, begun, unheard } = sheet.account;
  /** One tender pays all of it, so that a single order of a colleague leaves it to them. */
  const largestBill = Math.max(0, ...account.map((order) => computeAccountTotal([order])));
  const userId = useCurrentUser()?.id;
  const waiterId = account.find(({ waiterId }) => waiterId && waiterId !== userId)?.waiterId;

  /** False when there is another total to look at first. */
  async function confirmAccount(now: readonly PosOrder[]) {
    if (accountState(now) === accountState(account)) return true;
    sheet.show({ orders: now });
    setFailed((known) => failuresLeft(known, now));
    sheet.setProblem(now.length > 0 ? new TableChanged().message : await whyNothingIsLeft(account));
    return false;
  }

  async function readFirst(): Promise<ShownAccount> {
    const read = async () => {
      const found = account.map(async ({ id: orderId }) => {
        const begun = await findBegunPayment(orderId);
        return begun ? [{ orderId, payment: begun.payment }] : [];
      });
      // What a guest's gift card has given lowers the account.
      const begun = (await Promise.all(found)).flat();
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

  /** What the last charge without an answer has paid after all, also before the sheet or the app was closed. */
  async function findEarlier() {
    const earlier = unheardChargeOf(table.id);
    const found =
      earlier &&
      (await findSettlement(earlier).catch((error: unknown) => {
        if (mayPassLater(error)) throw error;
        // Nobody here may see those orders any more.
        return null;
      }));
    isInDoubt.current = false;
    return found ? { earlier, found } : null;
  }

  async function tellEarlier() {
    const known = await findEarlier();
    if (known) await finish(known.found, known.earlier);
    return known !== null;
  }

  async function chargeAll(shown: ShownCharge) {
    setFailed([]);
    const known = await findEarlier();
    if (known) tellLostReference(known.earlier.payment.reference, tender.reference);
    const charge = chargeOf(shown, { orders: account, total, tender });
    // The service has stumbled between two joined tables: the same press pays for the others.
    const isGoingOn = known?.found.failed.length && isSameCharge(known.earlier, charge);
    if (known && !isGoingOn) return finish(known.found, known.earlier);
    if (!known && !(await confirmAccount(await priced.read())))
      return refreshAfterSettlement(client);
    await refuseOthersCharge({ amount: largestBill, waiterId });
    const earlier = unheardChargeOf(table.id);
    await noteChargeFirst(table.id, charge);
    const { payment } = charge;
    const dividedIds = priced.dividedIds();
    const settlement = { payment, orders: account, dividedIds, found: known?.found };
    const answer = await settle(settlement).catch(async (error: unknown) => {
      isInDoubt.current = mayBeDone(error);
      if (isInDoubt.current) throw error;
      // A request that nobody waited for any more may have arrived just before this one.
      const late = earlier && (await findSettlement(earlier).catch(() => null));
      if (late) return finish(late, earlier);
      noteUnheardCharge(table.id, null);
      // A colleague was faster, and the sum on the screen isn't due any more.
      if (await confirmAccount(await priced.read().catch(() => account))) throw error;
    });
    if (answer) await finish(answer, charge);
  }

  /** Of the orders that weren't paid a moment ago, the request may have been on its way. */
  async function hearAgain(
    heard: SettleTableResult,
    left: readonly PosOrder[] | null,
    charge: TableCharge,
  ) {
    if (!left || failuresLeft(heard.failed, left).length === heard.failed.length) return heard;
    isInDoubt.current = true;
    const found = await findSettlement(charge);
    isInDoubt.current = false;
    return { ...heard, ...found };
  }

  async function finish(heard: SettleTableResult, charge: TableCharge) {
    /** Who sits there by now. */
    const hasOthers = account.some(({ id }) => !charge.orders.some((one) => one.id === id));
    const isOver = shouldCloseAfterSettle(heard) && !hasOthers;
    const left = isOver ? [] : await priced.read().catch(() => null);
    const outcome = outcomeOf(await hearAgain(heard, left, charge), charge, left);
    const { result, paid, tip } = outcome;
    noteUnheardCharge(table.id, restOf(outcome, charge));
    if (left && result.settled.length + result.failed.length === 0) {
      await confirmAccount(left);
      return;
    }
    if (hasOthers && outcome.isDone) tellPaidBefore(table.id, outcome, charge);
    else tellOutcome(outcome, charge, tender);
    onSettled();
    if (outcome.isDone) {
      hapticSuccess();
      return hasOthers && left?.length ? sheet.show({ orders: left }) : onClose();
    }
    hapticError();
    if (tip > 0) setTipTaken(true);
    if (result.settled.length > 0) sheet.forgetPressed();
    sheet.show({
      orders: left ?? account.filter((order) => !paid.some(({ id }) => id === order.id)),
    });
    setFailed(result.failed);
    if (tender.isCashMethod && charge.payment.paymentMethodId === tender.selectedMethodId) {
      tender.setAmountReceived(cashAfter(outcome, charge, tender.amountReceived));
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

const withoutTip = (tender: EnteredTender): EnteredTender => ({
  ...tender,
  tipsEnabled: false,
  tipMandatory: false,
  tip: 0,
  tipProblem: null,
  shown: tender.shown && { ...tender.shown, tip: 0 },
});
