/*
 * Exercises the opening count from two sides. One test renders the panel with a form made by hand
 * and looks at the mark for unsaved work; the other runs the real form hook against the demo state
 * of a test shift, from a half-finished count through a changed unit to the next morning.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { itemId } from '#demo/seed/inventory';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { openingCountKeys } from '@/core/cache/queryKeys';
import { hasUnsavedWork } from '@/ui/sheet/unsavedWork';
import { OpeningCountPanel } from './OpeningCountPanel';
import { type OpeningCountForm, useOpeningCountForm } from './useOpeningCountForm';

it('what was counted counts as work, so that it outlives the end of a session', () => {
  const form = {
    canCount: true,
    items: [{ inventoryItemId: 'machas', name: 'Machas', unit: 'kg', expectedQuantity: '2' }],
    values: {},
    // The text goes nowhere and `values` stays empty, so the mark for unsaved work has to come
    // from typing in the panel and not from the form's values.
    setValue: () => undefined,
    missing: 1,
  } as unknown as OpeningCountForm;
  render(<OpeningCountPanel form={form} />, { wrapper: PhoneFrame });
  expect(hasUnsavedWork()).toBe(false);
  fireEvent.changeText(screen.getByLabelText('Machas (kg)'), '3');
  expect(hasUnsavedWork()).toBe(true);
});

it('a count means the unit that stood beside it, whatever the office makes of the item', async () => {
  const shift = await startTestShift();
  const [fishId, cakeId] = [itemId('Reineta'), itemId('Torta tres leches')];
  const fish = shift.demo.state.inventoryItems.get(fishId);
  const { result } = renderHook(() => useOpeningCountForm(), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.items).toHaveLength(2));
  act(() => result.current.setValue(fishId, '1.2'));
  // One of the two items has a quantity, so `keep` refuses and sends nothing.
  expect(await act(() => result.current.keep())).toBe(false);
  expect(result.current.isUnfinished).toBe(true);
  act(() => result.current.setValue(cakeId, '4'));
  // Changes the item behind the form's back: the form has already read it and still shows the
  // former unit when it submits.
  Object.assign(fish ?? {}, { unit: 'g' });
  act(() => void result.current.submit());
  await waitFor(() => expect(result.current.errorMessage).toMatch(/Reineta ahora se lleva en g/));
  // Only the quantity whose unit changed is dropped. The 4 for the cake stays, so one item is
  // missing again.
  expect(result.current).toMatchObject({ values: { [cakeId]: '4' }, missing: 1, canSubmit: false });
  // Still the stock from before and not 1.2: the refused count has written nothing for the fish.
  expect(fish?.quantityOnHand).toBe('1.5');

  act(() => result.current.setValue(fishId, '1200'));
  await waitFor(() => expect(result.current.canSubmit).toBe(true));
  // Whoever goes on without pressing the button keeps it just as well.
  expect(await act(() => result.current.keep())).toBe(true);
  expect(fish?.quantityOnHand).toBe('1200');

  // A function, because `result.current` is replaced with each render and a value read once would
  // go stale.
  const isAsked = () => result.current.prompt !== 'none';
  await waitFor(() => expect(isAsked()).toBe(false));
  // The next morning begins with empty fields.
  shift.demo.state.openingCounts.clear();
  // The hook learns of the cleared counts only by reading the status again.
  await act(() => queryClient.refetchQueries({ queryKey: openingCountKeys.all }));
  await waitFor(() => expect(isAsked()).toBe(true));
  expect(result.current).toMatchObject({ values: {}, missing: 2 });
  await shift.end();
});
