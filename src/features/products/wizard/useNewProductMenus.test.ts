import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { productId } from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { menuKeys } from '@/core/cache/queryKeys';
import type { Product } from '@/domain/catalog/products/types';
import { useNewProductMenus } from './useNewProductMenus';

test('a new product joins the menu in force, unless that offers everything', async () => {
  const shift = await startTestShift();
  const menu = shift.demo.state.menus.get(menuId('Carta'));
  const { result } = renderHook(useNewProductMenus, shift);
  await waitFor(() => expect(result.current.chosen).toEqual([menuId('Carta')]));

  // Whoever may not change menus has their product all the same.
  jest.spyOn(console, 'error').mockReturnValue();
  shift.demo.switches.add({ method: 'POST', path: 'menus/*/products', answer: { status: 403 } });
  await act(() => result.current.join({ id: productId('Espresso') } as Product));

  Object.assign(menu ?? {}, { products: [] });
  await act(() => queryClient.invalidateQueries({ queryKey: menuKeys.all }));
  await waitFor(() => expect(result.current.chosen).toEqual([]));
  await shift.end();
});
