/*
 * Drives the till screen's hook against a demo server and checks which till it shows when answers
 * come late, get lost or contradict each other. Tests change the server's tills directly to play a
 * colleague or another device, then often invalidate the session queries so that the hook notices.
 * Toasts are collected in order, because the notices are part of what is checked. The stores and
 * the query client are shared, so the tills, the toasts and the session store are emptied before
 * each test.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { memberId } from '#demo/seed/people';
import { openSampleTills } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { sessionKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { readBranchSettings } from '@/domain/branches/branchQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { rememberActiveTill } from './activeTill';
import { discardedCash } from './closingNotes';
import { usePosSession } from './usePosSession';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
const toasts: AddToastOptions[] = [];
const dismiss = jest.fn();

beforeEach(async () => {
  // push returns the new length, so toasts get the ids '1', '2' and so on, which the check of
  // dismiss relies on.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)), dismiss });
  toasts.length = 0;
  dismiss.mockClear();
  shift = await startTestShift('caja@boldo.test');
  shift.demo.state.tills.clear();
  useSessionStore.setState({ activeSession: null, lastClosedSession: null });
});
afterEach(() => {
  setPermissionEnforcement(false);
  return shift.end();
});

const openScreen = () => renderHook(usePosSession, { wrapper: shift.wrapper });
const pause = (milliseconds: number) =>
  act(() => new Promise((resolve) => setTimeout(resolve, milliseconds)));

/**
 * Waits for the first answer, so that a null session means that no till is open and not that
 * nothing has been read yet.
 */
async function openWaitingScreen() {
  const { result } = openScreen();
  await waitFor(() => expect(result.current.isLoading).toBe(false));
  expect(result.current.session).toBeNull();
  return result;
}

/** An answer from before what happens next, which arrives after it. */
function readTooEarly(till: unknown) {
  const answer = { status: 200, body: till };
  // The body is fixed now and held back for 150 ms, so the pauses of 250 ms in the test below give
  // it time to arrive.
  shift.demo.switches.add({ path: 'pos-sessions/active', delayMs: 150, answer });
  void queryClient.invalidateQueries({ queryKey: sessionKeys.active(BRANCHES.center) });
}

it('keeps a till that was just opened, or closed, whatever older answers say', async () => {
  const screen = await openWaitingScreen();
  // Somebody has gone to the terminal for a guest, and finds that there is no till yet.
  useActiveOrderStore.getState().openAtTable('four', 'T4');
  readTooEarly(null);
  act(() => screen.current.openSession(50_000));
  await waitFor(() => expect(screen.current.session?.openingFloat).toBe('50000.00'));
  expect(useActiveOrderStore.getState().place.tableLabel).toBe('T4');
  expect(toasts).toMatchObject([{ title: 'Caja abierta', color: 'success' }]);
  await pause(250);
  // A second screen has the till on its first render, as the same object, so it comes from shared
  // state and not from a new request.
  expect(openScreen().result.current.session).toBe(screen.current.session);

  const till = screen.current.session;
  shift.demo.state.tills.clear();
  readTooEarly(till);
  // The closing is noted while the older answer, which still has the till, is on its way.
  await act(() => rememberActiveTill(queryClient, BRANCHES.center, null));
  expect(openScreen().result.current.session).toBeNull();
  await pause(250);
  expect(screen.current.session).toBeNull();
});

it('shows no summary of a till any more once the next one was open, whoever opened that', async () => {
  const screen = await openWaitingScreen();
  const last = { id: 'last', locationId: BRANCHES.center } as PosSession;
  act(() => useSessionStore.getState().setLastClosedSession(last));
  const readAgain = () => act(() => queryClient.invalidateQueries({ queryKey: sessionKeys.all }));
  openSampleTills(shift.demo);
  await readAgain();
  // The hook has to see the next till open before that one goes again, since this is what makes
  // the older summary obsolete.
  await waitFor(() => expect(screen.current.session).not.toBeNull());
  shift.demo.state.tills.clear();
  await readAgain();
  await waitFor(() => expect(screen.current.session).toBeNull());
  expect(screen.current.lastClosedSession).toBeNull();
});

it('keeps discarded cash for the closing of the next till, where colleagues have opened that already', async () => {
  openSampleTills(shift.demo);
  const { result: screen } = openScreen();
  await waitFor(() => expect(screen.current.session).not.toBeNull());
  discardedCash.add(7000);
  const [till] = shift.demo.state.tills.values();
  if (!till) throw new Error('No till is open.');
  // The old till closes and the next one opens before the hook reads again, so it sees no moment
  // without a till.
  Object.assign(till, { status: 'CLOSED' });
  shift.demo.state.tills.set('next', { ...till, id: 'next', status: 'OPEN' });
  await act(() => queryClient.invalidateQueries({ queryKey: sessionKeys.all }));
  await waitFor(() => expect(screen.current.session?.id).toBe('next'));
  // The cash was noted during the old till, yet the next one gets all 7000.
  expect(discardedCash.take({ id: 'next', locationId: BRANCHES.center })).toBe(7000);
});

it('finds the till again whose opening had no answer while somebody changed the branch', async () => {
  const screen = await openWaitingScreen();
  shift.demo.switches.add({ method: 'POST', path: 'pos-sessions', lose: 'answer', delayMs: 200 });
  shift.takeCalls();
  act(() => screen.current.openSession(50_000));
  await waitFor(() => expect(shift.takeCalls()).toContain('POST pos-sessions'));
  // Sending and looking up share the branch that was current when the opening began, so the lookup
  // after the lost answer still asks for that branch.
  await act(() => changeBranch(BRANCHES.beach));
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Caja abierta' }]));
});

// Both carts hold two coffees at 1800, hence $3.600. Those who may open a till are told to open
// another, the others to ask a manager for it.
it.each([
  [
    'CASHIER',
    /^La venta de \$3.600 no se terminó de cobrar .* Para cobrarla hay que abrir otra\.$/,
  ],
  [
    'WAITER',
    /^El pedido de \$3.600 no se guardó .* Para guardarlo, pedile a un encargado que abra otra\.$/,
  ],
])(
  'keeps the sale during which a colleague closed the till, and tells a %s so',
  async (userType, text) => {
    const { user, permissions } = useCurrentUserStore.getState();
    // With enforcement on, leaving out POS_OPEN_SESSION is what makes the waiter somebody who may
    // not open a till.
    const { POS_OPEN_SESSION: _, ...others } = permissions;
    setPermissionEnforcement(true);
    useCurrentUserStore.setState({
      user: user && { ...user, userType },
      permissions: userType === 'WAITER' ? others : permissions,
    });
    await readBranchSettings(queryClient, BRANCHES.center);
    openSampleTills(shift.demo);
    const { result: screen } = openScreen();
    await waitFor(() => expect(screen.current.session).not.toBeNull());
    // This is the function and not its result, so each cart() reads the store as it is at that
    // moment.
    const cart = useActiveOrderStore.getState;
    const coffee = { productId: 'coffee', variantId: null, name: 'Café', unitPrice: '1800.00' };
    cart().addItem({ ...coffee, quantity: 2, options: [], notes: null, modifierFreeQuota: {} });
    discardedCash.add(7000);
    // Together with the 7000 this makes 7500; takeBack later withdraws its own 500, so 7000 is
    // left for the next till.
    const takeBack = discardedCash.add(500);
    shift.demo.state.tills.clear();
    await act(() => queryClient.invalidateQueries({ queryKey: sessionKeys.all }));
    await waitFor(() =>
      expect(toasts).toMatchObject([
        {
          title: 'La caja se cerró desde otro dispositivo',
          description: expect.stringMatching(text),
          timeout: 0,
        },
      ]),
    );
    expect(screen.current.session).toBeNull();

    act(() => screen.current.openSession(0));
    await waitFor(() => expect(screen.current.session).not.toBeNull());
    expect(cart().items).toMatchObject([{ name: 'Café', quantity: 2 }]);
    takeBack();
    // The colleague's device could not tell of it.
    const { session } = screen.current;
    expect(session && discardedCash.take(session)).toBe(7000);
    // It takes the place of the notice.
    expect(toasts[1]).toMatchObject({ title: 'Caja abierta', dedupeKey: toasts[0]?.dedupeKey });
    // A colleague who opens one leaves the notice here until the sale is in it.
    expect(dismiss).not.toHaveBeenCalled();
    cart().clearOrder();
    // '1' is the id of the first toast, the notice about the closed till, which goes only once the
    // cart is empty.
    expect(dismiss.mock.calls).toEqual([['1']]);
  },
);

it('says that everybody now needs a till of their own', async () => {
  openSampleTills(shift.demo);
  const { result: screen } = openScreen();
  await waitFor(() => expect(screen.current.session).not.toBeNull());
  // The till stays open but belongs to somebody else, so once each cashier needs their own, this
  // user has none. The notice has to say that, not that the till was closed.
  for (const till of shift.demo.state.tills.values())
    till.userId = memberId('encargada@boldo.test');
  const { settings = {} } = shift.demo.state.branches.get(BRANCHES.center) ?? {};
  Object.assign(settings, { allowMultipleOpenSessions: true });
  await act(() => queryClient.invalidateQueries({ queryKey: sessionKeys.all }));
  await waitFor(() =>
    expect(toasts).toMatchObject([{ title: 'Ahora cada cajero vende en su propia caja' }]),
  );
  expect(screen.current.session).toBeNull();
});

it('leaves the cart of the branch that the user moved on to alone', async () => {
  const screen = await openWaitingScreen();
  const { switches } = shift.demo;
  switches.add({ method: 'POST', path: 'pos-sessions', delayMs: 100 });
  act(() => screen.current.openSession(0));
  // The post has reached the server and is answered 100 ms late, so the branch changes while the
  // opening is under way.
  await waitFor(() => expect(switches.received.at(-1)?.method).toBe('POST'));
  await act(() => changeBranch(BRANCHES.beach));
  // This order belongs to the new branch. The till that opens belongs to the old one, so it must
  // neither clear this cart nor become the session here.
  useActiveOrderStore.getState().setOrderName('Para llevar');
  await waitFor(() => expect(toasts).toMatchObject([{ title: 'Caja abierta' }]));
  expect(useActiveOrderStore.getState().orderName).toBe('Para llevar');
  expect(screen.current.session).toBeNull();
});

it('goes on with the till that it remembers while the service is out of reach', async () => {
  const screen = await openWaitingScreen();
  act(() => screen.current.openSession(0));
  await waitFor(() => expect(screen.current.session).not.toBeNull());
  // With the query cache empty and no connection, the till has to come from what is kept outside
  // that cache, and the first render has to show it already.
  queryClient.clear();
  shift.demo.switches.setOffline(true);
  const { session, isLoading } = openScreen().result.current;
  expect([session?.openingFloat, isLoading]).toEqual(['0.00', false]);
});

it('says that nobody can tell whether a till is open, until somebody can', async () => {
  openSampleTills(shift.demo);
  // Two requests get no answer at all, which must end in isUnknown and not in the claim that no
  // till is open.
  shift.demo.switches.add({ path: '**', times: 2, lose: 'silence' });
  const { result: screen } = openScreen();
  expect(screen.current).toMatchObject({ isLoading: true, isUnknown: false });
  await waitFor(() => expect(screen.current.isUnknown).toBe(true));
  await act(() => screen.current.lookAgain());
  await waitFor(() => expect(screen.current.session).not.toBeNull());
  expect(screen.current.isUnknown).toBe(false);
});

it.each([
  ['a colleague', 'duena@boldo.test'],
  ['the cashier on another device', 'caja@boldo.test'],
])('says why a till did not open, and moves to the one that %s opened', async (_who, email) => {
  const screen = await openWaitingScreen();
  // The screen has already read that there is no till, so it doesn't know of this one when it
  // tries to open its own.
  openSampleTills(shift.demo);
  const [till] = shift.demo.state.tills.values();
  // Where the cashier opened it on another device, openedBy matches, and only a float other than
  // 1000 keeps isFrom from taking it for this opening.
  Object.assign(till ?? {}, { openedBy: memberId(email) });
  act(() => screen.current.openSession(1000));
  await waitFor(() => expect(screen.current.session?.id).toBe(till?.id));
  await waitFor(() =>
    expect(screen.current.openErrorMessage).toBe(
      'Ya hay una caja abierta. Esta sucursal ya tiene una caja abierta. Ciérrala antes de abrir otra.',
    ),
  );
  // This is the only toast: none says Caja abierta, although the screen did move to an open till.
  expect(toasts).toMatchObject([{ title: 'Ya hay una caja abierta', color: 'danger' }]);
});
