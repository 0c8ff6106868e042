/*
 * Runs the hook that picks menus for a new product against the demo shift. The first test covers
 * which menus are chosen and that a refused join does no harm; the second covers the text about
 * hours without a sale. Each test starts a shift of its own and ends it last.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { productId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { menuKeys } from '@/core/cache/queryKeys';
import type { Product } from '@/domain/catalog/products/types';
import { useUnsoldHours } from '../detail/useUnsoldHours';
import { useNewProductMenus } from './useNewProductMenus';

test('a new product joins the menu in force, unless that offers everything', async () => {
  const shift = await startTestShift();
  const menu = shift.demo.state.menus.get(menuId('Carta'));
  const { result } = renderHook(useNewProductMenus, shift);
  await waitFor(() => expect(result.current.chosen).toEqual([menuId('Carta')]));

  // Whoever may not change menus has their product all the same.
  jest.spyOn(console, 'error').mockReturnValue();
  // The demo now refuses to add products to a menu. join still has to resolve, since a rejection
  // would fail the test at the awaited act.
  shift.demo.switches.add({ method: 'POST', path: 'menus/*/products', answer: { status: 403 } });
  await act(() => result.current.join({ id: productId('Espresso') } as Product));

  // An empty product list makes the menu offer everything, so there is nothing left to join. The
  // demo state is changed behind the cache, and the hook sees it only after the invalidation
  // below.
  Object.assign(menu ?? {}, { products: [] });
  await act(() => queryClient.invalidateQueries({ queryKey: menuKeys.all }));
  await waitFor(() => expect(result.current.chosen).toEqual([]));
  expect(result.current.unsoldHours).toBeNull();
  await shift.end();
});

test('a product that is typed while no menu is in force says when it is not sold', async () => {
  const shift = await startTestShift();
  const { menus } = shift.demo.state;
  const day = menus.get(menuId('Carta'));
  // A slot from minute 0 to 1 leaves both menus out of force for the rest of the day.
  const never = day?.schedules.map((slot) => ({ ...slot, startMinute: 0, endMinute: 1 }));
  for (const name of ['Carta', 'Once'])
    Object.assign(menus.get(menuId(name)) ?? {}, { schedules: never });
  const { result } = renderHook(
    () => ({
      menus: useNewProductMenus(),
      known: useUnsoldHours(productId('Espresso')),
      other: useUnsoldHours('new'),
    }),
    shift,
  );
  const text = 'No se vende en el horario de «Carta» y «Once»';
  await waitFor(() => expect(result.current.menus.unsoldHours).toBe(text));
  // Espresso has no notice of its own, while the id 'new' gets the same text as the form.
  expect(result.current).toMatchObject({ known: null, other: text });
  act(() => result.current.menus.toggle(menuId('Once')));
  expect(result.current.menus.unsoldHours).toBeNull();
  await shift.end();
});
