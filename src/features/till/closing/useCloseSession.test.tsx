/*
 * Runs useCloseSession against the demo service and checks what a closing leaves behind: the
 * session store, the query cache, the cart and the toasts. Switches delay answers, lose them or
 * replace them with errors, which brings about the races between the closing, the live link and a
 * colleague. The stores, the query client and the closing notes are shared modules, so the setup
 * around each test and the helpers below put the till and the cart into a known state first.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { activeSessionQuery, useActiveSession } from '@/domain/open-till/openTillQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { discardedCash } from '@/domain/till/closingNotes';
import { tellOfClosedTill } from '@/domain/till/closings';
import { clearLayers, showLayer } from '@/ui/overlay/layers';
import { useCloseSession } from './useCloseSession';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
beforeEach(async () => {
  toasts = [];
  // The id is the new length of the list, so the first toast gets "1".
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  shift = await startTestShift();
  // An unpaid order would have the closing refused, as the last test shows, so none is left open
  // by default.
  for (const order of shift.demo.state.orders.values()) order.status = 'COMPLETED';
});
afterEach(() => {
  // The cart's store outlives a test, and the next one would start with these items.
  cart().clearOrder();
  return shift.end();
});

const store = () => useSessionStore.getState();
/**
 * Clears the last closed session, too, so that whatever a test finds there comes from its own
 * closing.
 */
const setTill = (id: string) => {
  const activeSession = { id, locationId: BRANCHES.center } as PosSession;
  useSessionStore.setState({ activeSession, lastClosedSession: null });
};
/**
 * The function itself, not its result: each cart() reads the state as it is at that moment.
 */
const cart = useActiveOrderStore.getState;
function fillCart() {
  const coffee = { productId: 'coffee', variantId: null, name: 'Café', unitPrice: '1800.00' };
  cart().addItem({ ...coffee, quantity: 2, options: [], notes: null, modifierFreeQuota: {} });
}
const close = (countedCash = 50_000) => {
  const { result } = renderHook(useCloseSession, shift);
  return result.current.mutateAsync({ sessionId: SAMPLE_TILL, dto: { countedCash } });
};

it.each([undefined, 'answer'] as const)(
  'forgets the device’s own till and keeps what it closed with (lost: %s)',
  async (lose) => {
    const { switches } = shift.demo;
    const active = activeSessionQuery(BRANCHES.center);
    const body = await queryClient.fetchQuery(active);
    setTill(SAMPLE_TILL);
    // Asked while the till was open, and answered when it no longer is.
    const answer = { status: 200, body };
    // The reading starts before the closing and comes back 300 ms later with the till still open.
    // The cache has to end with null all the same, or the closed till would return.
    switches.add({ path: 'pos-sessions/active', delayMs: 300, answer });
    const reading = queryClient.refetchQueries(active);
    if (lose) switches.add({ path: 'pos-sessions/*/close', lose });
    fillCart();

    const closing = close();
    // The live link is faster than the answer.
    useSessionStore.setState({ activeSession: null });
    await Promise.all([closing, reading]);
    expect(store().activeSession).toBeNull();
    expect(store().lastClosedSession).toMatchObject({ id: SAMPLE_TILL, countedCash: '50000.00' });
    expect(queryClient.getQueryData(active.queryKey)).toBeNull();
    // The sheet has said that it would be lost.
    expect(cart().items).toEqual([]);
  },
);

it('leaves this device’s till alone when it closes another one', async () => {
  // With another id in the store, ownTill answers null, so neither a till nor a cart is noted as
  // this device's to end.
  setTill('mine');
  await close();
  expect(store()).toMatchObject({ activeSession: { id: 'mine' }, lastClosedSession: null });
});

it('takes no colleague’s count for its own, and learns that the till is closed', async () => {
  const { result } = renderHook(() => useActiveSession(BRANCHES.center), shift);
  await waitFor(() => expect(result.current.data?.id).toBe(SAMPLE_TILL));
  const till = shift.demo.state.tills.get(SAMPLE_TILL);
  const colleagues = { status: 'CLOSED', countedCash: '49500.00', difference: '-500.00' };
  Object.assign(till ?? {}, colleagues);
  const closing = { id: SAMPLE_TILL, locationId: BRANCHES.center };
  // Without a till of its own the closing skips rememberActiveTill, so the mounted query has to
  // learn of it through the invalidation.
  store().setActiveSession(null);
  // The 7000 are taken for this closing's note. As the colleague's count stands instead, they have
  // to be there again for the next till, which is checked below.
  discardedCash.add(7000);
  discardedCash.take(closing);
  await expect(close()).resolves.toMatchObject(colleagues);
  expect(toasts).toMatchObject([
    {
      title: 'La caja ya estaba cerrada',
      description: 'Se cerró con $49.500 contados · diferencia -$500. Tu conteo no se guardó.',
    },
  ]);
  await waitFor(() => expect(result.current.data).toBeNull());
  // The colleague knew nothing of it.
  expect(discardedCash.take({ ...closing, id: 'next' })).toBe(7000);
  // A browser repeats what it sent when the line breaks, and the second one comes too late.
  await close(49_500);
  // This count equals the 49500.00 that the till was closed with, so it passes for one's own
  // closing, while the 50,000 above did not.
  expect(toasts[1]).toMatchObject({ title: 'Caja cerrada', color: 'success' });
});

it.each([
  ['the second press is told so', 'press'],
  ['the live link tells of it', 'event'],
  ['the line is back', 'reading'],
  ['a colleague has opened the next one', 'next'],
])('shows how a till came out that closed without an answer, once %s', async (_case, news) => {
  setTill(SAMPLE_TILL);
  fillCart();
  const { switches } = shift.demo;
  switches.add({ path: 'pos-sessions/*/close', lose: 'answer' });
  // A second press is refused because the till is no longer open. Its reading must fail as well,
  // so that close answers null and the result is told only later; the other cases need one failed
  // reading.
  const looks = news === 'press' ? 2 : 1;
  switches.add({ path: 'pos-sessions', times: looks, answer: { status: 503 } });
  const closing = close(49_500);
  // The store is emptied while the closing still runs, so onError finds the till gone and starts
  // looking for the result by itself.
  if (news === 'event') store().setActiveSession(null);
  await expect(closing).rejects.toThrow();
  if (news === 'press') await close(49_500);
  const next = news === 'next' ? ({ id: 'next', locationId: BRANCHES.center } as PosSession) : null;
  if (news === 'reading' || next) {
    tellOfClosedTill(queryClient, SAMPLE_TILL, next);
    store().setActiveSession(next);
  }

  expect(toasts.at(-1)).toMatchObject({ title: 'La caja está cerrada', color: 'warning' });
  await waitFor(() => expect(toasts.at(-1)?.title).toBe('Caja cerrada'));
  const summary = { id: SAMPLE_TILL, countedCash: '49500.00' };
  // With the next till already open, the summary of the old one is not kept.
  expect(store()).toMatchObject({ activeSession: next, lastClosedSession: next ? null : summary });
  expect(cart().items).toEqual([]);
});

/**
 * Neither puts an item into the cart, so a check of the items alone would miss that it was begun
 * for somebody.
 */
const FOR_GUESTS: [string, () => void][] = [
  ['a table', () => cart().openAtTable('t4', '4')],
  ['an account', () => cart().attachToOrder({ id: 'evening', orderNumber: 12 })],
];

it.each(FOR_GUESTS)('leaves the next till no empty cart that was for %s', async (_place, begin) => {
  setTill(SAMPLE_TILL);
  begin();
  await close();
  expect(cart()).toMatchObject({ place: { tableId: null }, attachedOrder: null });
});

/** With a cart, and nobody can look at first what became of it. */
async function closeWithoutAnswer(begin = fillCart) {
  setTill(SAMPLE_TILL);
  begin();
  const { switches } = shift.demo;
  switches.add({ path: 'pos-sessions/*/close', lose: 'answer' });
  switches.add({ path: 'pos-sessions', answer: { status: 503 } });
  await expect(close(49_500)).rejects.toThrow();
}

it('keeps the sale that went on after a closing without an answer', async () => {
  await closeWithoutAnswer();
  // Adds the same coffee again, 2 + 2 = 4 on one line. The cart is then no longer what it was at
  // the closing, and all of it has to stay.
  fillCart();
  tellOfClosedTill(queryClient, SAMPLE_TILL);
  store().setActiveSession(null);
  await waitFor(() => expect(toasts.at(-1)?.title).toBe('Caja cerrada'));
  expect(cart().items).toMatchObject([{ quantity: 4 }]);
});

it.each(FOR_GUESTS)(
  'leaves alone a table that was opened after a closing for which the cart was for %s',
  async (_place, begin) => {
    await closeWithoutAnswer(begin);
    tellOfClosedTill(queryClient, SAMPLE_TILL);
    // Stands for the next guests: the cart is again without items, but its table is now t5, which
    // must not be cleared as the old sale.
    cart().detachOrder();
    cart().openAtTable('t5', '5');
    await waitFor(() => expect(toasts.at(-1)?.title).toBe('Caja cerrada'));
    expect(cart().place.tableId).toBe('t5');
  },
);

it('keeps the sale that is in front of somebody once the next till is open', async () => {
  await closeWithoutAnswer();
  const next = { id: 'next', locationId: BRANCHES.center } as PosSession;
  tellOfClosedTill(queryClient, SAMPLE_TILL, next);
  store().setActiveSession(next);
  // The open layer makes the difference: in the case above with a next till and no layer, the same
  // cart is emptied.
  showLayer('charge', { node: null, onBack: () => {} });
  await waitFor(() => expect(toasts.at(-1)?.title).toBe('Caja cerrada'));
  // Layers are shared between tests, too.
  clearLayers();
  expect(cart().items).toHaveLength(1);
});

it('looks for no closing that was refused with a reason', async () => {
  setTill(SAMPLE_TILL);
  const [order] = shift.demo.state.orders.values();
  Object.assign(order ?? {}, { status: 'PREPARING', sessionId: SAMPLE_TILL, payments: [] });
  // Drops the calls recorded so far, so that the list below holds only those of the closing.
  shift.takeCalls();
  await expect(close()).rejects.toThrow();
  // The post stands alone: a refusal that explains itself is no echo of an earlier closing, so no
  // reading follows.
  expect(shift.takeCalls()).toEqual([`POST pos-sessions/${SAMPLE_TILL}/close`]);
  expect(toasts).toMatchObject([{ title: 'Hay ventas sin cerrar' }]);
});
