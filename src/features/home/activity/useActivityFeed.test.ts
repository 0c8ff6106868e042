/*
 * Runs the feed hook, and in one test a row, against a demo backend that is started anew for each
 * test. Its switches make a path fail or stay silent, and changes to its state set up tills and
 * branches. The tests cover sources that fail, the zone of the branch, the permission for web
 * orders and the text of a closing.
 */
import '@/core/device/writeBehindStorage';
import { act, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { createElement } from 'react';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { usePull } from '@/shell/pages/pageQuery';
import { buildActivity } from './activityEvents';
import { ActivityRow } from './components/ActivityRow';
import { useActivityFeed } from './useActivityFeed';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

test('web orders that fail to load leave the rest of the day on the screen, also while they are tried again', async () => {
  const { switches } = shift.demo;
  // Only the orders fail. The summary still answers, so the events counted below come from it.
  switches.add({ path: 'online-orders', answer: { status: 422 } });
  const feed = renderHook(() => useActivityFeed(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(feed.current.isPending).toBe(false));
  expect(feed.current.events.length).toBeGreaterThan(0);

  // Now neither path answers, which holds the refetch open long enough to look at the state in
  // between.
  for (const path of ['online-orders', 'home/summary']) switches.add({ path, lose: 'silence' });
  act(() => void feed.current.refetch());
  await waitFor(() => expect(feed.current.isRefetching).toBe(true));
  // The orders still have no data, but they have been fetched once, and isAwaited leaves such a
  // query out.
  expect(feed.current.isPending).toBe(false);
});

test.each(['online-orders', 'home/summary'])(
  'whoever pulls at the day hears that it stayed as it was: %s',
  async (path) => {
    // Silences the first console.error. A later one would go through to the real console.
    jest.spyOn(console, 'error').mockReturnValueOnce();
    const toasts: unknown[] = [];
    // add has to return a string. push gives the new length, so the first toast returns "1".
    setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
    const page = renderHook(
      () => {
        // Both hooks run in one component, as on the page, so the pull works on the same feed that
        // is checked.
        const feed = useActivityFeed();
        return { feed, pulling: usePull(feed) };
      },
      { wrapper: shift.wrapper },
    ).result;
    await waitFor(() => expect(page.current.feed.isPending).toBe(false));
    // Switched on after the first read has succeeded, so that the pull fails with data already
    // there.
    shift.demo.switches.add({ path, answer: { status: 422 } });
    act(() => page.current.pulling.onRefresh());
    await waitFor(() => expect(toasts).toHaveLength(1));
    // isError stands for a failed first read of the summary. A failed pull is told by the toast
    // alone, and the list stays.
    expect(page.current.feed.isError).toBe(false);
  },
);

test('a reservation is at the hour of its branch, wherever the device is', async () => {
  const timeZone = 'Pacific/Auckland';
  // Every branch is moved, so it doesn't matter which one is the current one.
  for (const branch of shift.demo.state.branches.values()) Object.assign(branch, { timeZone });
  // In May this zone is twelve hours ahead, so 21:15 there is 09:15 UTC. A row that used UTC would
  // show the wrong hour.
  const startAt = zonedWallTimeToUtcIso('2026-05-08', '21:15', timeZone);
  const reservation = { id: '1', startAt, customerName: 'Ana', partySize: 2 };
  const [event] = buildActivity([], { reservationsToday: [reservation] });
  // For the type check the first entry may be undefined; the throw rules that out for the lines
  // below.
  if (!event) throw new Error('Nobody comes.');
  render(createElement(ActivityRow, { event }), { wrapper: shift.wrapper });
  expect(await screen.findByText('8 may, 21:15')).toBeVisible();
});

test('web orders are part of the day for whoever may see them, whether or not they may accept one', async () => {
  // The setting isn't tied to the rendered hook, so the test turns it off again at its end.
  setPermissionEnforcement(true);
  const feed = renderHook(() => useActivityFeed(), { wrapper: shift.wrapper }).result;
  // Puts a new permissions object in place of the old one, so after each call exactly one key is
  // granted.
  const allow = (key: PermissionKey) =>
    act(() => useCurrentUserStore.setState({ permissions: { [key]: { scope: 'TENANT_ONLY' } } }));
  const hasWebOrders = () =>
    feed.current.events.some(({ subtitle }) => subtitle === 'Pedido online');
  allow('ONLINE_ORDER_VIEW');
  await waitFor(() => expect(hasWebOrders()).toBe(true));
  // The orders are already loaded at this point. That they vanish at once shows that the hook
  // looks at the view permission and not just at the data.
  allow('ONLINE_ORDER_VALIDATE');
  expect(hasWebOrders()).toBe(false);
  setPermissionEnforcement(false);
});

// Both tills close with a difference of "0.00", so the notes alone account for the two texts.
test.each([
  ['Ya habían entregado su efectivo: Rosa', 'Diferencia $0'],
  ['Se descartaron ventas sin subir con $7.000 en efectivo', 'Diferencia $0, sin comprobar'],
])(
  'a till that balances, closed with the notes "%s", reads "%s"',
  async (closingNotes, outcome) => {
    const { state, clock } = shift.demo;
    const closed = { status: 'CLOSED', countedCash: '50000.00', difference: '0.00' };
    Object.assign(state.tills.get(SAMPLE_TILL) ?? {}, closed, {
      closingNotes,
      closedAt: clock.iso(),
    });
    const feed = renderHook(() => useActivityFeed(), { wrapper: shift.wrapper }).result;
    // Looked up anew on each try, because feed.current is replaced when the hook renders again.
    const closing = () => feed.current.events.find(({ title }) => title === 'Cierre de caja');
    await waitFor(() => expect(closing()?.subtitle).toBe(outcome));
  },
);
