/*
 * Checks that a unit stock form opened on an empty variant does not overwrite what others have
 * done since. The hook is given a null backing throughout, while the demo data changes around it.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { variantId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { useResaleForm } from './useResaleForm';

test('a variant whose recipe a colleague has just begun is not counted in units, too', async () => {
  const shift = await startTestShift();
  const variant = variantId('Medialuna');
  // Stands in for the sheet's send: it runs the write and answers true, so the form takes it as
  // saved.
  const send = jest.fn((write: () => Promise<unknown>) => write().then(() => true));
  const form = renderHook(() => useResaleForm(variant, null, send), { wrapper: shift.wrapper });
  const json = { variantId: variant, inventoryItemId: itemId('Harina'), quantityRequired: '0.1' };
  const line = await apiClient.post('product-recipes', { json }).json<{ id: string }>();
  const counted = () =>
    [...shift.demo.state.inventoryItems.values()].find((item) => item.backedVariantId === variant);
  async function save() {
    // Clears earlier results, so that results[0] below is the promise of this save; save() itself
    // returns nothing to wait for.
    send.mockClear();
    act(() => form.result.current.save());
    await act(() => send.mock.results[0]?.value);
  }
  await save();
  expect(counted()).toBeUndefined();

  await apiClient.delete(`product-recipes/${line.id}`);
  await save();
  await waitFor(() => expect(counted()).toBeDefined());

  // Nor does whoever still sees an empty form take away what a colleague has set.
  Object.assign(counted() ?? {}, { reorderPoint: '10' });
  // With the cache emptied, the form still holds a null backing and would send a null reorder
  // point; the '10' has to survive that.
  queryClient.clear();
  await save();
  expect(counted()).toMatchObject({ reorderPoint: '10' });
  await shift.end();
});
