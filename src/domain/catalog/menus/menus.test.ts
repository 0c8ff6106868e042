/*
 * Tests the menu queries and writes against the demo service, from creating a menu to a sale that
 * the menu in force refuses. Each test starts a shift of its own, whose wrapper the hooks are
 * rendered in. Many of them change the state or the clock of the demo service directly, as if the
 * office or time had moved on, and then wait for the hooks to show it. Others call the menu
 * functions without rendering anything.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { setClockAhead } from '#tests/setClockAhead';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { compareClocks } from '@/core/dates/serviceClock';
import { createOrderMutation } from '@/domain/orders/orderQueries';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { resolveMenuFilter } from './menuFilter';
import {
  activeMenuQuery,
  currentMenus,
  menuWrites,
  useActiveMenu,
  useAddProduct,
  useAddSchedule,
  useCreateMenu,
  useMenu,
  useMenus,
  useRemoveProduct,
  useRemoveSchedule,
  useUpdateMenu,
} from './menuQueries';
import { useMenuInForce } from './useMenuInForce';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Answers the result holder, not its value: read current again after every step, or you see an old
 * render.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Minutes 0 to 1440 on all seven days, so a menu with these slots applies at whatever hour the
 * demo clock shows.
 */
const allDay = [0, 1, 2, 3, 4, 5, 6].map((dayOfWeek) => ({
  dayOfWeek,
  startMinute: 0,
  endMinute: 1440,
}));

test('a new menu takes over once the other one is paused, and hands back when it is deleted', async () => {
  const reader = use(() => ({
    active: useActiveMenu(BRANCHES.center),
    ofNoBranch: useActiveMenu(''),
    menus: useMenus(),
    withPaused: useMenus({ includeInactive: true }),
    create: useCreateMenu(),
    update: useUpdateMenu(),
    remove: useMutation(menuWrites.remove),
  }));
  // Waits for the starting point: Carta in force, two active menus and a third that is paused.
  await waitFor(() => expect(reader.current.active.data?.name).toBe('Carta'));
  await waitFor(() => expect(reader.current.menus.data).toHaveLength(2));
  await waitFor(() => expect(reader.current.withPaused.data).toHaveLength(3));
  // An empty branch id skips the request, so the query neither loads nor has data.
  expect(reader.current.ofNoBranch).toMatchObject({ isLoading: false, data: undefined });

  const { id } = await act(() =>
    reader.current.create.mutateAsync({ name: 'Brunch', isActive: true }),
  );
  // Rendered only now, because these hooks need the id that the creation answered.
  const menu = use(() => ({
    menu: useMenu(id),
    addSlot: useAddSchedule(id),
    removeSlot: useRemoveSchedule(id),
    addProduct: useAddProduct(id),
    removeProduct: useRemoveProduct(id),
  }));
  // One at a time: each slot is written before the next is sent.
  for (const slot of allDay) await act(() => menu.current.addSlot.mutateAsync(slot));
  await act(() => menu.current.addProduct.mutateAsync({ productId: productId('Espresso') }));
  await waitFor(() => expect(menu.current.menu.data?.products).toHaveLength(1));
  const pause = { id: menuId('Carta'), input: { name: 'Carta', isActive: false } };
  await act(() => reader.current.update.mutateAsync(pause));
  // With Carta paused, Brunch is what remains in force at this hour.
  await waitFor(() => expect(reader.current.active.data).toEqual({ menuId: id, name: 'Brunch' }));

  // The entry's own id, which differs from the product id that was sent when adding it.
  const entry = menu.current.menu.data?.products[0]?.id ?? '';
  await act(() => menu.current.removeProduct.mutateAsync(entry));
  await waitFor(() => expect(menu.current.menu.data?.products).toEqual([]));
  const slot = menu.current.menu.data?.schedules[0]?.id ?? '';
  await act(() => menu.current.removeSlot.mutateAsync(slot));
  // Seven slots less the removed one.
  await waitFor(() => expect(menu.current.menu.data?.schedules).toHaveLength(6));
  await act(() => reader.current.remove.mutateAsync(id));
  // Null is an answer, unlike undefined: Carta is still paused and Brunch is gone, so no menu is
  // in force.
  await waitFor(() => expect(reader.current.active.data).toBeNull());
});

test('a slot whose answer was lost shows before it can be added again', async () => {
  const once = menuId('Once');
  const menu = use(() => ({ menu: useMenu(once), addSlot: useAddSchedule(once) }));
  // A function, so that it counts the slots of the latest render.
  const slots = () => menu.current.menu.data?.schedules.length ?? 0;
  await waitFor(() => expect(menu.current.menu.data).toBeDefined());
  const before = slots();
  // The service stores the slot, but its reply never arrives.
  shift.demo.switches.add({ method: 'POST', path: 'menus/*/schedules', lose: 'answer' });
  const slot = { dayOfWeek: 0, startMinute: 0, endMinute: 60 };
  // Accepts either outcome of the write; what counts is the list afterwards.
  await act(() => menu.current.addSlot.mutateAsync(slot).catch(() => {}));
  // Checked without waiting: the slot must be in the list as soon as the write has settled, or
  // somebody could add it twice.
  expect(slots()).toBe(before + 1);
});

test('a published plan beats the weekly slots at its hour, in the time of the branch', async () => {
  const { state, clock } = shift.demo;
  // The plan runs from minute 1020 to 1140 and 17:30 is minute 1050, so it applies. It is in place
  // before the hook renders, which makes the first answer show it.
  state.menuPlans.set('plan', {
    id: 'plan',
    tenantId: state.menus.get(menuId('Once'))?.tenantId ?? '',
    menuId: menuId('Once'),
    date: '2026-08-14',
    mealPeriod: 'TEA',
    startMinute: 17 * 60,
    endMinute: 19 * 60,
    locationId: null,
    notes: null,
    isPublished: true,
    deletedAt: null,
  });
  // 17:30 in Santiago.
  clock.set(new Date('2026-08-14T21:30:00Z'));
  const { result } = renderHook(() => useActiveMenu(BRANCHES.center), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.data?.name).toBe('Once'));
});

test('without a network, a till that has slept no longer goes by the menu of last night', async () => {
  const { result } = renderHook(useMenuInForce, { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.menuId).toBe(menuId('Carta')));
  // Offline before the clock jumps, so no fresh answer can replace the old one.
  shift.demo.switches.setOffline(true);
  // Eight hours, far beyond the one hour of ACTIVE_MENU_MAX_AGE_MS.
  const clock = setClockAhead(8 * 3_600_000);
  await waitFor(() => expect(result.current.menuId).toBeNull());
  clock.mockRestore();
});

test('a menu ends by the clock of the service, also where the one of the till is wrong', () => {
  const minutes = (count: number) => count * 60_000;
  const lunchEnds = Date.parse('2026-05-08T15:00:00-04:00');
  const now = jest.spyOn(Date, 'now');
  // The device's clock is right, then 17 minutes fast, then 17 minutes slow.
  for (const ahead of [minutes(0), minutes(17), minutes(-17)]) {
    // The service is at 14:57 in each round; the fast device shows 15:14 and the slow one 14:40.
    now.mockReturnValue(lunchEnds + ahead - minutes(3));
    // Comes after mocking Date.now, so that the service's time is set against the device's wrong
    // one.
    compareClocks(lunchEnds - minutes(3));
    // Stored under the branch that currentMenus reads, the active one of the current user. It is
    // written anew in each round, to be dated by the mocked clock.
    queryClient.setQueryData(activeMenuQuery(BRANCHES.center).queryKey, {
      menuId: menuId('Carta'),
      name: 'Carta',
    });
    expect(currentMenus().isOver).toBe(false);
    // Now it is 15:01 for the service. The slow device shows 14:44 and must still see the menu as
    // over.
    now.mockReturnValue(lunchEnds + ahead + minutes(1));
    expect(currentMenus().isOver).toBe(true);
  }
  now.mockRestore();
  // Compares with the real time again, so the 17 minutes of the last round don't linger.
  compareClocks(Date.now());
});

test('what is offered is the menu in force, until somebody picks another or everything', () => {
  // Only Brunch is paused. The products are empty because just the selected id is looked at.
  const menus = ['Almuerzo', 'Once', 'Brunch'].map((name) => ({
    ...{ id: name, name, isActive: name !== 'Brunch' },
    ...{ products: [], schedules: [] },
  }));
  // Undefined follows Almuerzo and Once is taken as picked. The paused Brunch can't be selected
  // and null asks for everything, so both end as null.
  const offered = [undefined, 'Once', 'Brunch', null].map(
    (picked) => resolveMenuFilter(menus, picked, 'Almuerzo').selectedMenuId,
  );
  expect(offered).toEqual(['Almuerzo', 'Once', null, null]);
});

test('a refused sale shows which menu is in force by now, and what it offers', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const till = use(() => ({
    active: useActiveMenu(BRANCHES.center),
    menus: useMenus(),
    sell: useMutation(createOrderMutation),
  }));
  await waitFor(() => expect(till.current.active.data?.name).toBe('Carta'));
  await waitFor(() => expect(till.current.menus.data).toHaveLength(2));
  // The service's own record, changed in place below without telling the till, whose cached menus
  // still offer what they did.
  const menu = shift.demo.state.menus.get(menuId('Carta'));
  const products = menu?.products.slice(0, 1) ?? [];
  Object.assign(menu ?? {}, { name: 'Carta de noche', products });
  const dto = {
    sessionId: SAMPLE_TILL,
    waiterId: memberId('caja@boldo.test'),
    channel: 'POS',
    diningMode: 'TAKEAWAY',
    offlineId: 'sale-1',
    items: [{ productId: productId('Espresso'), quantity: 1, unitPrice: '1990.00' }],
  } as CreatePosOrderDto;
  // The refusal itself has to bring the news: nothing else in this test asks for the menus again.
  await expect(act(() => till.current.sell.mutateAsync({ dto }))).rejects.toMatchObject({
    errorCode: 'PRODUCT_NOT_IN_ACTIVE_MENU',
  });
  await waitFor(() => expect(till.current.active.data?.name).toBe('Carta de noche'));
  await waitFor(() =>
    expect(till.current.menus.data).toContainEqual(
      expect.objectContaining({ name: 'Carta de noche', products }),
    ),
  );

  // Nobody has filled it: everything is sold, as the terminal shows.
  Object.assign(menu ?? {}, { products: [] });
  // The same sale as before, now accepted; a rejection would fail the test.
  await act(() => till.current.sell.mutateAsync({ dto }));
});
