import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActivityFeed } from './useActivityFeed';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

test('web orders that fail to load leave the rest of the day on the screen, also while they are tried again', async () => {
  const { switches } = shift.demo;
  switches.add({ path: 'online-orders', answer: { status: 422 } });
  const feed = renderHook(() => useActivityFeed(), { wrapper: shift.wrapper }).result;
  await waitFor(() => expect(feed.current.isPending).toBe(false));
  expect(feed.current.events.length).toBeGreaterThan(0);

  for (const path of ['online-orders', 'home/summary']) switches.add({ path, lose: 'silence' });
  act(() => void feed.current.refetch());
  await waitFor(() => expect(feed.current.isRefetching).toBe(true));
  expect(feed.current.isPending).toBe(false);
});

test('web orders are part of the day for whoever may see them, whether or not they may accept one', async () => {
  setPermissionEnforcement(true);
  const feed = renderHook(() => useActivityFeed(), { wrapper: shift.wrapper }).result;
  const allow = (key: PermissionKey) =>
    act(() => useCurrentUserStore.setState({ permissions: { [key]: { scope: 'TENANT_ONLY' } } }));
  const hasWebOrders = () =>
    feed.current.events.some(({ subtitle }) => subtitle === 'Pedido online');
  allow('ONLINE_ORDER_VIEW');
  await waitFor(() => expect(hasWebOrders()).toBe(true));
  allow('ONLINE_ORDER_VALIDATE');
  expect(hasWebOrders()).toBe(false);
  setPermissionEnforcement(false);
});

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
    const closing = () => feed.current.events.find(({ title }) => title === 'Cierre de caja');
    await waitFor(() => expect(closing()?.subtitle).toBe(outcome));
  },
);
