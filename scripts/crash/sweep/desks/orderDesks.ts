/*
 * Collects money for orders that already exist: whole, shared between payers, divided into parts,
 * by table or prepaid. An opener reads the order first and returns a desk with nothing to do if
 * none is owed. Otherwise it runs the charging hook in a screen, enters the choice and leaves the
 * payment to press. Orders and parts share openChargeSheet, while the parts desk can hand over to
 * the shared order desk halfway. Done flags are set by callbacks of the hooks or by the result of
 * a press.
 */
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { queryClient } from '@/core/cache/queryClient';
import { addToast } from '@/core/notices/addToast';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { balanceDue, isChargeable } from '@/domain/orders/orderActions';
import { orderQuery, useOrder } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { computeAccountTotal } from '@/domain/room/tables/accountTotal';
import { secondariesOf } from '@/domain/room/tables/joinedTables';
import { loadTables, useOpenOrdersByTable } from '@/domain/room/tables/tableQueries';
import type { OpenOrdersByTable } from '@/domain/room/tables/types';
import type { OrderSplit } from '@/domain/sales/order-splits/types';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import type { OrderPayment } from '@/domain/sales/payments/types';
import { useAccountSplit } from '@/features/checkout/charge-order/useAccountSplit';
import { useChargeOrder } from '@/features/checkout/charge-order/useChargeOrder';
import { useSplitByItemState } from '@/features/order-detail/split-by-item/useSplitByItemState';
import { useCollectPrepayFlow } from '@/features/orders-inbox/acceptance/useCollectPrepayFlow';
import { useTableCharge } from '@/features/tables/account/useTableCharge';
import { type OpenScreen, openScreen } from '../openScreen';
import type { Choice, Desk, Task } from './Desk';
import { paidOf, shareOut } from './shareOut';

type ChargeOrder = ReturnType<typeof useChargeOrder>;

/**
 * Cash is entered in whole units: a total of 12499.6 becomes "12500".
 */
const receive = (screen: OpenScreen<{ tender: EnteredTender }>, total: number) =>
  screen.after(({ tender }) => tender.setAmountReceived(String(Math.round(total))));

async function chooseFor(screen: OpenScreen<ChargeOrder>, { method, tip }: Choice) {
  // Choosing before prices, surcharges and tips are known would give a total that changes
  // afterwards, and the cash below is taken from that total.
  await screen.until(
    ({ tender, isPricing }) =>
      !isPricing && tender.methods.length > 0 && tender.areSurchargesKnown && tender.tipsEnabled,
  );
  // What was begun earlier is put back first.
  const { begun } = await screen.settled();
  // The service takes nothing else, and people read that.
  if (begun?.advice) return;
  // The total comes from the view after method and tip are set, so the cash entered next covers
  // both.
  const { tender, total } = await screen.after(({ tender: entered }) => {
    // Choosing it once more would forget what the server has asked for.
    if (entered.methodName !== method) entered.selectMethod(paymentMethodId(method));
    if (method === 'Gift card') entered.setGiftCardCode(SAMPLE_CARDS.full);
    entered.setTip(tip);
  });
  if (tender.isCashMethod) await receive(screen, total);
}

async function openChargeSheet(
  order: Parameters<typeof useChargeOrder>[0],
  choice: Choice,
  splitId?: string,
) {
  // Set by the hook's callback and never reset, so press reports the callback and not merely that
  // charge ended.
  let isPaid = false;
  const screen = openScreen(() => useChargeOrder(order, splitId, () => (isPaid = true)));
  await chooseFor(screen, choice);
  return {
    screen,
    async press() {
      const { charge } = await screen.until(({ canCharge }) => canCharge);
      await charge();
      return isPaid;
    },
    async problem() {
      const { problem, begun } = await screen.settled();
      // A current problem goes before the advice about a payment begun earlier.
      return problem ?? begun?.advice ?? null;
    },
  };
}

/** An order that the service has. */
export async function openOrderDesk({ orderId = '', choice }: Task): Promise<Desk> {
  const order = await fetchOrderById(orderId);
  const { status, total, amountPaid } = order;
  if (!isChargeable(status, total, amountPaid)) return NOTHING_TO_DO;
  // The sheet gets the open balance as its total, so what was paid before is not charged again.
  const target = { ...order, total: balanceDue(total, amountPaid) };
  const { screen, press, problem } = await openChargeSheet(target, choice);
  let isDone = false;
  return {
    async ask() {
      const { base, total: sum, tender } = await screen.now();
      // Whoever reads that all is paid closes the sheet.
      if (isDone || base === 0) return null;
      return { from: 'order', sum, method: tender.methodName ?? '' };
    },
    // The result is kept as well as returned, which makes the next ask give null.
    press: async () => (isDone = await press()),
    problem,
    choose: (next) => chooseFor(screen, next),
  };
}

/** The same, paid by several people without a tip. */
export async function openSharedOrderDesk({ orderId = '', choice }: Task): Promise<Desk> {
  const order = await fetchOrderById(orderId);
  const { status, total, amountPaid } = order;
  if (!isChargeable(status, total, amountPaid)) return NOTHING_TO_DO;
  const target = { ...order, total: balanceDue(total, amountPaid) };
  let isDone = false;
  const screen = openScreen(() => {
    // The callback for a single payment does nothing here; the end is reported by onDone of the
    // account split.
    const charge = useChargeOrder(target, undefined, () => undefined);
    const onDone = () => (isDone = true);
    return { charge, flow: useAccountSplit({ ...charge.split, onDone }).form };
  });
  async function share({ parts = [] }: Choice) {
    const { charge } = await screen.until(
      ({ charge: { isPricing, tender } }) => !isPricing && tender.methods.length > 0,
    );
    // The parts divide base, not total.
    await shareOut(screen, charge.base, parts);
  }
  await share(choice);
  return {
    async ask() {
      if (isDone) return null;
      const { flow } = await screen.now();
      // sum and left are both what is still open, while payments already made are given separately
      // in paidParts.
      const { toCharge: left } = flow;
      return { from: 'order', sum: left, method: '', left, paidParts: paidOf(flow) };
    },
    // The confirm result answers this press only. Whether the desk still asks depends on onDone.
    press: async () => (await screen.until(({ flow }) => flow.totals.valid)).flow.confirm(),
    problem: async () => (await screen.settled()).flow.error,
    choose: share,
  };
}

/** An order that was divided: one part after the other. */
export async function openPartsDesk({ orderId = '', choice }: Task): Promise<Desk> {
  const shown = await queryClient.fetchQuery(orderQuery(orderId));
  // The order fetched at opening stands in until the hook has data, so the split state has an
  // order from the first render.
  const screen = openScreen(() => {
    const { data: order = shown, refetch } = useOrder(orderId);
    return { order, ...useSplitByItemState(order, () => void refetch()) };
  });
  // Kept outside the sheet because parts opened later need the latest choice too.
  let chosen = choice;
  let sheet: { splitId: string; charge: Awaited<ReturnType<typeof openChargeSheet>> } | null = null;
  /** Charges what was left to the balance. */
  let rest: Desk | null = null;

  // Finds the first part that is not closed, after any reading or confirming has ended. Undefined
  // means that no part is left. The local sheet is the split view and hides the outer one.
  async function nextPart(): Promise<OrderSplit | undefined> {
    const isRead = ({ view }: { view: string }) => view !== 'loading';
    let sheet = await screen.until(isRead);
    // A failed read is repeated without limit, since an unread list cannot tell whether parts
    // remain.
    while (sheet.view === 'error') {
      sheet.readAgain();
      await screen.settled();
      sheet = await screen.until(isRead);
    }
    // A part being confirmed is between two steps, and choosing now could pick one that is about
    // to close.
    const { splits, charges } = await screen.until(
      ({ view, splits: parts, charges: { stepOf } }) =>
        view === 'charging' && parts.every((part) => stepOf(part) !== 'confirming'),
    );
    return splits.find((part) => charges.stepOf(part) !== 'closed');
  }

  /** A payment was begun that pays less than this part, and only several tenders can finish it. */
  async function leaveToBalance(part: OrderSplit, { amount, paymentMethodId: id }: OrderPayment) {
    const { charges } = await screen.now();
    charges.leaveToBalance(part);
    // The part has to be gone from the splits before the shared desk opens, because that desk
    // reads the order anew and charges its balance.
    await screen.until(({ splits }) => !splits.some((one) => one.id === part.id));
    const shown = await sheet?.charge.screen.now();
    const begunBy = shown?.tender.methods.find((one) => one.id === id)?.name ?? '';
    // The begun payment keeps its amount and the chosen method has none, so it takes the
    // remainder: with 3000 begun and 8000 due, the second line gets 5000.
    const parts = [[begunBy, Number(amount)], [chosen.method]] as const;
    const desk = await openSharedOrderDesk({
      desk: 'order',
      orderId,
      choice: { ...chosen, parts },
    });
    const ask = async () => {
      const asked = await desk.ask();
      // The sum is that of the balance, but it is still asked in the name of the part it came
      // from.
      return asked && { ...asked, from: part.label };
    };
    // From here on ask, press and problem go to this desk, and choose no longer touches the old
    // sheet.
    rest = { ...desk, ask };
  }
  return {
    async ask() {
      if (rest) return rest.ask();
      const part = await nextPart();
      if (!part) return null;
      // Any step but "charge" means that the money is in and only the confirmation is missing.
      const isPaid = (await screen.now()).charges.stepOf(part) !== 'charge';
      const isOpen = sheet?.splitId === part.id;
      // What was begun with another tender may be what pays it.
      const shown = isOpen && (await sheet?.charge.screen.now())?.tender.methodName;
      return {
        from: part.label,
        sum: Number(part.total),
        method: shown || chosen.method,
        isPaid,
      };
    },
    async press() {
      if (rest) return rest.press();
      const part = await nextPart();
      // A press with no part left succeeds, as there is nothing more to do.
      if (!part) return true;
      const { order, charges } = await screen.now();
      const isPaid = charges.stepOf(part) !== 'charge';
      if (isPaid) charges.confirm(part);
      else {
        // A sheet is reused for the same part, so a payment begun on it is continued. Another part
        // needs a new one, because the split id is fixed at opening.
        if (sheet?.splitId !== part.id) {
          const target = { id: orderId, orderNumber: order.orderNumber, total: part.total };
          const charge = await openChargeSheet(target, chosen, part.id);
          sheet = { splitId: part.id, charge };
        }
        if (!(await sheet.charge.press())) return false;
        // The charge may have taken a while, so the charges are read again before the part is
        // moved on.
        (await screen.now()).charges.finishCharge(part);
      }
      await screen.after(() => {});
      const { splits, charges: after } = await screen.until(
        ({ charges: { isConfirming } }) => !isConfirming,
      );
      // The splits may have been replaced by a fresh read, so the part is found by id; the earlier
      // object serves if it is gone.
      const step = after.stepOf(splits.find(({ id }) => id === part.id) ?? part);
      // Success depends on where the press began: a paid part must now be closed, while an unpaid
      // one need only have left "charge".
      return isPaid ? step === 'closed' : step !== 'charge';
    },
    problem: async () => (rest ?? sheet?.charge)?.problem() ?? null,
    async choose(next) {
      chosen = next;
      if (!sheet || rest) return;
      const { begun } = await sheet.charge.screen.settled();
      const part = await nextPart();
      // Advice on a payment that does not cover the whole part means this sheet cannot finish it,
      // so the part goes to the balance. Otherwise the new choice is entered in the sheet.
      if (part && begun?.advice && !begun.isWhole) await leaveToBalance(part, begun.payment);
      else await chooseFor(sheet.charge.screen, next);
    },
  };
}

/** All that a table owes, with those joined to it. */
export async function openTableDesk({ tableId = '', choice }: Task): Promise<Desk> {
  const tables = await loadTables();
  const table = tables.find(({ id }) => id === tableId);
  if (!table) throw new Error('There is no such table');
  const joined = secondariesOf(table, tables);
  // Gathers orders of the main table first, then of the joined ones; a table without orders adds
  // nothing. The same function serves the check at opening and the live screen.
  const ordersIn = ({ byTableList }: OpenOrdersByTable) =>
    [table, ...joined].flatMap(({ id }) => byTableList.get(id) ?? []);
  const room = openScreen(useOpenOrdersByTable);
  const open = ordersIn(await room.until(({ isLoading }) => !isLoading));
  if (computeAccountTotal(open) === 0) return NOTHING_TO_DO;

  let isDone = false;
  const screen = openScreen(() => {
    // Worked out on each render, so orders that arrive or close after opening change the charge.
    const orders = ordersIn(useOpenOrdersByTable());
    const onClose = () => (isDone = true);
    return useTableCharge({ table, joined, orders, onSettled() {}, onClose });
  });
  async function choose({ method, tip }: Choice) {
    await screen.until(
      ({ isPricing, tender }) => !isPricing && tender.methods.length > 0 && tender.tipsEnabled,
    );
    const { tender, total } = await screen.after(({ tender: entered }) => {
      entered.selectMethod(paymentMethodId(method));
      entered.setTip(tip);
    });
    if (tender.isCashMethod) await receive(screen, total);
  }
  await choose(choice);
  return {
    async ask() {
      const { total, base, tender, account } = await screen.now();
      // An account that has become empty ends the desk too, even if onClose was not called.
      if (isDone || account.length === 0) return null;
      return { from: 'table', sum: total, method: tender.methodName ?? '', left: base };
    },
    async press() {
      const { charge } = await screen.until(({ canCharge }) => canCharge);
      await charge();
      return isDone;
    },
    problem: async () => (await screen.settled()).problem,
    choose,
  };
}

/** An order from outside that is paid before it is made. */
export async function openPrepayDesk({ orderId = '', choice }: Task): Promise<Desk> {
  const opened = await fetchOnlineOrder(orderId);
  // A converted order is treated as settled, without opening the screen.
  if (opened.convertedToPosOrderId) return NOTHING_TO_DO;
  const screen = openScreen(() => useCollectPrepayFlow(opened));
  async function choose({ method }: Choice) {
    await screen.until(({ methods }) => methods.length > 0);
    await screen.after(({ select }) => select(paymentMethodId(method)));
  }
  await choose(choice);
  return {
    async ask() {
      const { order, collected, methods, selectedId } = await screen.now();
      if (collected) return null;
      // The name is looked up from what the screen has selected, so ask shows the actual selection
      // and not the wish.
      const method = methods.find(({ id }) => id === selectedId)?.name ?? '';
      return { from: 'order', sum: Number(order.total), method };
    },
    async press() {
      await screen.after(({ collect }) => collect());
      // Waiting for isPending to end separates a collection that failed, with collected still
      // null, from one still under way.
      const { collected } = await screen.until(({ isPending }) => !isPending);
      // The sheet says so itself.
      if (collected?.isReadAgain) addToast({ title: 'Ya figura pagado: no recibas otro pago.' });
      return collected !== null;
    },
    problem: async () => (await screen.settled()).error,
    choose,
  };
}

/**
 * For orders that owe nothing. A press on it gives false, as it pays nothing.
 */
const NOTHING_TO_DO: Desk = {
  ask: async () => null,
  press: async () => false,
  problem: async () => null,
};
