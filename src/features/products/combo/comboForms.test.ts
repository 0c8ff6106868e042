/*
 * Runs the combo's form and price hooks without their screens, against the demo data of a test
 * shift. Each test renders a hook, changes it through act and then checks either the failure it
 * reports or the record that ended up in the demo state. The price tests also alter a variant
 * directly and invalidate its query, which plays the part of someone else's edit.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { productId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { variantKeys } from '@/core/cache/queryKeys';
import { useBundleItemForm } from './useBundleItemForm';
import { useComboGroupForm } from './useComboGroupForm';
import { useComboPrice } from './useComboPrice';

/**
 * Replaced before each test. It gives access to the demo state and is also passed to renderHook as
 * its options.
 */
let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeEach(async () => {
  shift = await startTestShift();
});

afterEach(() => shift.end());

// Each row is name, minimum, maximum and the expected message, or null where the group is saved.
// With 3 and 2 the maximum is below max(1, 3) = 3. With 100 and 100 it passes that check and fails
// on the limit of 99, which the last row just meets.
test.each([
  ['  ', '1', '1', 'Poné un nombre al grupo.'],
  ['Postre', '3', '2', 'El máximo debe ser ≥ 1 y ≥ al mínimo.'],
  ['Postre', '', '', 'El máximo debe ser ≥ 1 y ≥ al mínimo.'],
  ['Postre', '100', '100', 'El máximo permitido es 99.'],
  [' Postre ', '', '99', null],
])('a choice named "%s" from %s to %s', async (name, minSelect, maxSelect, problem) => {
  const onDone = jest.fn();
  const combo = productId('Colación');
  const form = renderHook(() => useComboGroupForm(combo, undefined, onDone), shift).result;
  act(() => form.current.change({ name, minSelect, maxSelect }));
  // A separate act, so that form.current is read again after the change has rendered.
  act(() => form.current.submit());
  // A refused form has its failure right after submit, so there is nothing to wait for; only the
  // saved row goes on.
  if (problem) return expect(form.current.failure?.title).toBe(problem);
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  const groups = [...shift.demo.state.bundleItemGroups.values()];
  // The name has lost its outer spaces and the limits are numbers now, not the typed text.
  expect(groups.at(-1)).toMatchObject({ name: 'Postre', minSelect: 0, maxSelect: 99 });
});

// One form goes through three submits, and values from earlier steps stay: the last change sets
// only the quantity and relies on the product chosen before.
test('a component comes at least once and at most 9999 times', async () => {
  const onDone = jest.fn();
  const combo = productId('Colación');
  const form = renderHook(() => useBundleItemForm(combo, undefined, onDone), shift).result;
  act(() => form.current.submit());
  expect(form.current.failure?.title).toBe('Elegí un producto.');
  act(() => form.current.change({ childProductId: productId('Leche asada'), quantity: '10000' }));
  act(() => form.current.submit());
  expect(form.current.failure?.title).toBe('La cantidad máxima es 9999.');
  // Number gives 0 here, which is falsy, so read falls back to 1 instead of refusing it.
  act(() => form.current.change({ quantity: '0' }));
  act(() => form.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  expect([...shift.demo.state.bundleItems.values()].at(-1)).toMatchObject({ quantity: 1 });
});

test('a saved price follows what a colleague makes of it, a typed one does not', async () => {
  const combo = productId('Colación');
  const form = renderHook(() => useComboPrice(combo), shift).result;
  const [variant] = [...shift.demo.state.variants.values()].filter(
    (one) => one.productId === combo,
  );
  // Changes the demo variant in place, then invalidates the list so that the mounted hook reads it
  // again. Without the second step the hook would go on showing the cached price.
  const becomes = async (price: string) => {
    Object.assign(variant ?? {}, { price });
    await act(() => queryClient.invalidateQueries({ queryKey: variantKeys.list(combo) }));
  };
  await becomes('7000.00');
  act(() => form.current.onChange('7500'));
  await becomes('7100.00');
  // The stored price is 7100 by now, but typed text takes precedence until it is saved.
  expect(form.current).toMatchObject({ price: '7500', dirty: true });

  await act(() => form.current.save());
  await waitFor(() => expect(form.current).toMatchObject({ price: '7500', saved: true }));
  await becomes('7200.00');
  // The save was noted as going from 7100 to 7500. A stored 7200 no longer matches that 7100, so
  // the hook shows the stored price again.
  expect(form.current).toMatchObject({ price: '7200', dirty: false });
});

test('what was weighed before it became a combo is sold by unit at the price of the combo', async () => {
  const combo = productId('Colación');
  const [variant] = shift.demo.state.variants.of(combo);
  // Done before the hook renders, so its first read already finds a weighed variant.
  Object.assign(variant ?? {}, { sellBy: 'WEIGHT', measureUnit: 'kg' });
  const form = renderHook(() => useComboPrice(combo), shift).result;
  // The variant must have arrived before saving: until then the hook can't tell that it is weighed
  // and would send the price alone.
  await waitFor(() => expect(form.current.isLoading).toBe(false));
  act(() => form.current.onChange('7500'));
  await act(() => form.current.save());
  expect(variant).toMatchObject({ price: '7500.00', sellBy: 'UNIT', measureUnit: null });
});
