/*
 * Runs the order form against the demo state and changes an item's unit between typing and
 * sending. The first attempt must create nothing and ask for the quantity again; the corrected one
 * must create a single order with both lines.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { itemId } from '#demo/seed/inventory';
import { startTestShift } from '#tests/startTestShift';
import { useCreatePoForm } from './useCreatePoForm';

it('orders nothing in a unit that did not stand beside the quantity, nor a part of the rest', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const shift = await startTestShift();
  const { inventoryItems, purchaseOrders, suppliers } = shift.demo.state;
  const flour = inventoryItems.get(itemId('Harina'));
  const orders = purchaseOrders.size;
  const onClose = jest.fn();
  const { result } = renderHook(() => useCreatePoForm(onClose), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.itemOptions.length).toBeGreaterThan(1));
  act(() => result.current.change({ supplierId: [...suppliers.keys()][0] ?? null }));
  act(() => result.current.addLine(itemId('Harina')));
  act(() => result.current.addLine(itemId('Reineta')));
  act(() => result.current.changeLine(itemId('Harina'), { quantity: '25' }));
  // Changes the item behind the form's back, so the line still says kg while the stock says g.
  Object.assign(flour ?? {}, { unit: 'g' });
  act(() => result.current.submit());
  await waitFor(() =>
    expect(result.current.failure?.description).toMatch(/Harina ahora se lleva en g/),
  );
  // Comes right after the failure and has to be ignored. Otherwise it would order Reineta alone,
  // as the Harina line has lost its quantity.
  act(() => result.current.submit());
  expect(result.current.isPending).toBe(false);
  expect(result.current.fields.lines).toMatchObject([
    { unit: 'g', quantity: '' },
    { unit: 'kg', quantity: '1' },
  ]);
  expect(purchaseOrders.size).toBe(orders);

  act(() => result.current.changeLine(itemId('Harina'), { quantity: '25000' }));
  // `submit` does nothing for a moment after a failure, so it is repeated until one attempt is
  // under way or has finished.
  await waitFor(() => {
    act(() => result.current.submit());
    expect(result.current.isPending || onClose.mock.calls.length > 0).toBe(true);
  });
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  expect([...purchaseOrders.values()].at(-1)?.lines).toHaveLength(2);
  await shift.end();
});
