/*
 * Tests the notices about called-off dishes on three levels. The first feeds hand-made boards to
 * the hook that compares them and reads the store, the second checks the refund arithmetic alone,
 * and the third sells, cooks and refunds against the demo service with the notices rendered. The
 * store and its notes live outside React, so they outlast a render and must be cleared between
 * cases.
 */
import '@/core/device/writeBehindStorage';
import { act, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { newId } from '#demo/engine/ids';
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId, paymentMethodId, productId } from '#demo/seed/catalog';
import { memberId } from '#demo/seed/people';
import { stationId } from '#demo/seed/stations';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { runClearUserHooks } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { groupByOrder } from '@/domain/kitchen/screens/groupByOrder';
import { kdsBoardQuery, useKdsBoard } from '@/domain/kitchen/screens/kdsBoardQueries';
import type { KdsItem, KdsItemStatus, KdsOrder } from '@/domain/kitchen/screens/types';
import type { PosOrder } from '@/domain/orders/types';
import { paymentsQuery } from '@/domain/sales/payments/paymentQueries';
import { CancelledTickets } from './CancelledTickets';
import { isGivenBack } from './isGivenBack';
import { noteBegun, noteTakenOff, useLeftTickets } from './leftTickets';
import { useTicketsLeaving } from './useTicketsLeaving';

const KITCHEN = stationId('Cocina');
const BAR = stationId('Barra');
/**
 * One shared array, because the hook tells a new board by identity: a fresh empty array on each
 * render would look like a change every time.
 */
const NO_ORDERS: KdsOrder[] = [];

type Line = [id: string, quantity: number, status?: KdsItemStatus, dish?: string];

/**
 * The id doubles as the dish name unless a fourth value is given, which is needed for a dish that
 * returns under a new id.
 */
const lineOf = ([id, quantity, kdsStatus = 'IN_PROGRESS', productNameSnapshot = id]: Line) =>
  ({ id, quantity, kdsStatus, productNameSnapshot }) as KdsItem;
const ticketsOf = (...lines: Line[]) => [
  { orderId: 'lunch', items: lines.map(lineOf) } as unknown as KdsOrder,
];

describe('of a ticket that stays', () => {
  // Every case uses the id "stew" again, so a press noted in one would make the pending line of
  // the next count as begun.
  afterEach(runClearUserHooks);
  const soup: Line = ['soup', 1];

  // Each row gives the dish before, the lines after, and what the cook is told. In the last row 3
  // stews give way to a new line with 1, so 2 are told. A line that turns ready keeps its quantity
  // and therefore tells nothing.
  it.each<[string, Line, Line[], string[], { isOutdated?: boolean; isPressed?: boolean }?]>([
    ['a begun dish', ['stew', 1], [], ['1 stew']],
    ['one of three', ['stew', 3], [['stew', 2]], ['1 stew']],
    ['one that was to be made again', ['stew', 1, 'RECALLED'], [], ['1 stew']],
    ['one whose press got lost', ['stew', 1, 'PENDING'], [], ['1 stew'], { isPressed: true }],
    ['any while no press counts', ['stew', 1, 'PENDING'], [], ['1 stew'], { isOutdated: true }],
    ['none that nobody has begun', ['stew', 1, 'PENDING'], [], []],
    ['none that is ready', ['stew', 1, 'READY'], [], []],
    ['none that a colleague finishes', ['stew', 1], [['stew', 1, 'READY']], []],
    ['none that is written anew', ['stew', 2], [['new', 2, 'PENDING', 'stew']], []],
    ['the fewer that are', ['stew', 3], [['new', 1, 'PENDING', 'stew']], ['2 stew']],
  ])(
    'the cook reads of %s',
    async (_what, dish, left, told, { isOutdated = false, isPressed } = {}) => {
      // The soup stays on both boards, so the ticket itself never leaves and only its lines are
      // compared.
      const before = { orders: ticketsOf(soup, dish), isOutdated, otherIds: [] };
      const { rerender } = renderHook((board: typeof before) => useTicketsLeaving(KITCHEN, board), {
        initialProps: before,
      });
      if (isPressed) noteBegun([{ id: 'stew' }]);
      rerender({ orders: ticketsOf(soup, ...left), isOutdated: false, otherIds: [] });
      // Lines that are gone altogether are told only after a promise, even with no other stations
      // to ask, so the store is read after it has settled.
      await act(async () => undefined);
      const lines = useLeftTickets.getState().takenOff.flatMap(({ items }) => items);
      expect(lines.map((line) => `${line.quantity} ${line.productNameSnapshot}`)).toEqual(told);
    },
  );
});

describe('of an order that gave money back and left the kitchen', () => {
  afterEach(runClearUserHooks);
  const items = [
    { id: 'soup', quantity: 2, lineTotal: '8000' },
    { id: 'stew', quantity: 1, lineTotal: '7900' },
  ] as PosOrder['items'];

  // One soup is worth 8000 / 2 = 4000 and the stew 7900, and more than half of the stew, 3950,
  // must remain. 7110 passes as a discounted stew and 1000 does not. With a soup taken off
  // earlier, 4000 leaves 0, while 11900 leaves 7900.
  it.each([
    ['0', false],
    ['7900', true],
    ['7110', true],
    ['1000', false],
    ['4000', false, 'soup'],
    ['11900', true, 'soup'],
  ])('with %s, the last dish was among it: %s', (refundedAmount, isAmongIt, earlier = '') => {
    if (earlier) noteTakenOff([lineOf([earlier, 1])]);
    expect(isGivenBack({ items }, [{ refundedAmount }], [lineOf(['stew', 1])])).toBe(isAmongIt);
  });
});

const post = <Answer,>(path: string, json: object) => apiClient.post(path, { json }).json<Answer>();

function Kitchen() {
  const { data: orders = NO_ORDERS } = useKdsBoard(KITCHEN, false, groupByOrder);
  useTicketsLeaving(KITCHEN, { orders, isOutdated: false, otherIds: [BAR] });
  return <CancelledTickets />;
}

/** Paid, with dishes that the kitchen makes. */
async function sell(prices: Readonly<Record<string, number>>) {
  // Lines are posted in the order of the keys, and the tests match the returned ids to the dishes
  // by that order.
  const order = await post<PosOrder>('pos-orders', {
    sessionId: SAMPLE_TILL,
    waiterId: memberId('duena@boldo.test'),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: newId(),
    items: Object.entries(prices).map(([dish, price]) => ({
      productId: productId(dish),
      unitPrice: price.toFixed(2),
      quantity: 1,
    })),
  });
  const payments = `pos-orders/${order.id}/payments`;
  // Pays the whole sum, and the payment is completed before any refund is asked of it.
  const { id: paymentId } = await post<{ id: string }>(payments, {
    paymentMethodId: paymentMethodId('Débito'),
    amount: Object.values(prices).reduce((sum, price) => sum + price),
    offlineId: newId(),
  });
  await post(`${payments}/${paymentId}/complete`, {});
  return {
    id: order.id,
    lineIds: order.items.map(({ id }) => id),
    giveBack: (posOrderItemId: string | undefined, amount: number) =>
      post(`${payments}/${paymentId}/refund`, {
        amount,
        reason: 'Se arrepintió',
        items: [{ posOrderItemId, quantity: 1 }],
      }),
  };
}

/**
 * Stands in for the refetch that an event would cause. The act lets the hook compare the boards
 * before the test goes on.
 */
const readBoard = () => act(() => queryClient.refetchQueries(kdsBoardQuery(KITCHEN)));
const setStatus = async (id: string | undefined, status: KdsItemStatus) => {
  // Goes straight to the service, like a press on another device, so nothing is noted as begun
  // here and only the status can tell.
  await apiClient.patch(`kds-screens/${KITCHEN}/items/${id}/status`, { json: { status } });
  await readBoard();
};

describe('with the service', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  beforeEach(async () => {
    shift = await startTestShift();
    shift.setBranch({ posOrderCompletionMode: 'AUTO_UNLESS_IN_KITCHEN' });
    render(<Kitchen />, { wrapper: shift.wrapper });
  });
  afterEach(() => shift.end());

  it('what a colleague finishes, or another station makes, is no dish that was given back, and another branch reads of none', async () => {
    const order = await sell({ Charquicán: 7900, 'Ave palta': 5900, 'Empanada de pino': 3200 });
    const [stew, bird, pie] = order.lineIds;
    for (const id of [stew, bird, pie]) await setStatus(id, 'IN_PROGRESS');
    const { kdsScreens } = shift.demo.state;
    const starters = categoryId('Para empezar');
    const kitchen = kdsScreens.get(KITCHEN);
    // Moves a category from the kitchen to the bar while its dishes are in progress. They leave
    // this board without being given back, and must be found on the other one.
    if (kitchen)
      kitchen.filterCategoryIds = kitchen.filterCategoryIds.filter((id) => id !== starters);
    kdsScreens.get(BAR)?.filterCategoryIds.push(starters);
    await readBoard();
    await order.giveBack(stew, 7900);
    await readBoard();
    expect(await screen.findByText('Ya no va: 1× Charquicán')).toBeOnTheScreen();

    for (const id of [pie, bird]) await setStatus(id, 'READY');
    // With its last lines ready the order leaves the board and is looked after. It is then
    // forgotten without a new notice, because the refund is already accounted for by the stew that
    // was taken off.
    expect(useLeftTickets.getState().tickets).toHaveLength(1);
    await waitFor(() => expect(useLeftTickets.getState().tickets).toHaveLength(0));
    expect(screen.getByText('Ya no va: 1× Charquicán')).toBeOnTheScreen();

    // The notice keeps the branch in which it arose, so switching hides it although nobody has
    // pressed "Visto".
    act(() => useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach));
    expect(screen.queryByText(/Ya no va/) === null).toBe(true);
  });

  it('the last dish of an order is told of also where the same device has just given it back', async () => {
    const { id, lineIds, giveBack } = await sell({ Charquicán: 7900 });
    await setStatus(lineIds[0], 'IN_PROGRESS');
    // 7800 is less than the price of 7900 but well over half of it, so it still counts as this
    // dish.
    await giveBack(lineIds[0], 7800);
    // Leaves just-read payments in the cache. The notice must read them once more itself, or it
    // would wait forever for a fetch after its mount.
    await queryClient.fetchQuery(paymentsQuery(id));
    await readBoard();
    expect(await screen.findByText('Ya no va: 1× Charquicán')).toBeOnTheScreen();
  });
});
