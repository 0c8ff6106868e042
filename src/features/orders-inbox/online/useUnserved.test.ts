/*
 * Checks that `useUnserved` doesn't trust a long cached menu blindly: a dish added after it was
 * read counts as served, and one the catalogue doesn't have is named.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { LONG_LIST } from '@/core/cache/longLists';
import { queryClient } from '@/core/cache/queryClient';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useUnserved } from './useUnserved';

it('what the office has added since a long menu was read is served, and what it has taken away is not', async () => {
  const shift = await startTestShift();
  const { products } = shift.demo.state;
  const [sample] = products.values();
  const add = (name: string) => sample && products.set(name, { ...sample, id: name, name });
  // Together with the sample product this exceeds `LONG_LIST`, and only above that size does the
  // hook look up missing dishes by name.
  for (let number = 0; number < LONG_LIST; number++) add(`Vino ${number}`);
  await queryClient.fetchQuery(allProductsQuery({ isActive: true }));
  // Added after the fetch, so the cached menu lacks it and only the lookup can find it.
  add('Zapallo');
  const order = {
    status: 'PENDING',
    items: ['Zapallo', 'Luche'].map((name) => ({ productId: name, productNameSnapshot: name })),
  } as OnlineOrder;
  const { result } = renderHook(() => useUnserved([order]).namesIn(order), shift);
  await waitFor(() => expect(result.current).toBe('Luche'));
  await shift.end();
});
