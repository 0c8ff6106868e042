/*
 * Checks the recipe code from plain arithmetic up to whole flows. The tables cover units and
 * suggested prices without any rendering. The two long tests start a shift on the demo backend,
 * render the real hooks inside its wrapper, and end the shift last. Their steps build on each
 * other: each expected cost follows from the recipe, item cost or price left by the step before,
 * so a step can't be moved or dropped alone.
 */
import '@/core/device/writeBehindStorage';
import { useMutation } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { openPurchaseOrder, receive } from '#demo/flows/purchaseBook';
import { RESTAURANT } from '#demo/seed/businesses';
import { productId, variantId } from '#demo/seed/catalog';
import { itemId, supplierId } from '#demo/seed/inventory';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { useUpdateVariant } from '@/domain/catalog/products/variantQueries';
import { useAllInventoryItems } from '../inventory/inventoryQueries';
import { inventoryItemWrites } from '../inventory/inventoryWrites';
import { useRecipeLineForm } from './editor/useRecipeLineForm';
import { marginPctAtPrice, suggestedPriceForMargin } from './margins';
import {
  useCostBreakdown,
  useDeleteRecipeLine,
  useRecipeLines,
  useRecipeSummaries,
  useUpdateRecipeLine,
  useUpsertRecipeLine,
} from './recipeQueries';
import { convertUnit, siblingUnits } from './units';

expectFailures();

// Case and spaces don't matter for finding a family, but a unit without one comes back exactly as
// given, with its trailing space.
test.each([
  [' KG ', ['mg', 'g', 'kg']],
  ['L', ['ml', 'l']],
  ['unidad', ['unidad']],
  ['Caja ', ['Caja ']],
])('a quantity in %p can be typed in %p', (unit, units) => {
  expect(siblingUnits(unit)).toEqual(units);
});

// The results are compared exactly: 70 mg is 70 × 0.001 / 1000 = 0.00007 kg. Equal names need no
// family, as "Caja" and "caja" show, while g and ml belong to different ones and give null.
test.each([
  [250, 'g', 'kg', 0.25],
  [0.5, 'l', 'ml', 500],
  [1500, 'mg', 'g', 1.5],
  [70, 'mg', 'kg', 0.00007],
  [3, 'kg', ' KG', 3],
  [2, 'Caja', 'caja', 2],
  [1, 'g', 'ml', null],
  [1, 'unidad', 'caja', null],
])('%p %s in %s is %p', (value, from, to, converted) => {
  expect(convertUnit(value, from, to)).toBe(converted);
});

// 1000 / 0.35 is about 2857.14, which goes up to the next ten, 2860. A margin of 100 would divide
// by zero, and NaN fails the range check, so both give null.
test.each([
  [1000, 65, 2860],
  [500, 50, 1000],
  [1, 50, 10],
  [2100, 70, 7000],
  // A binary fraction lies just above the round price.
  [350, 65, 1010],
  [0, 65, null],
  [-5, 65, null],
  [1000, 100, null],
  [1000, -5, null],
  [1000, Number.NaN, null],
])('a cost of %p at a margin of %p %% asks for %p', (cost, margin, price) => {
  expect(suggestedPriceForMargin(cost, margin)).toBe(price);
});

// Rounding up to 2860 leaves slightly more than the 65 asked for: 1860 / 2860 is 65.03 %. A price
// below the cost gives a negative margin, and a price of 0 gives null because it can't be divided
// by.
it('tells the margin that a price leaves', () => {
  expect(marginPctAtPrice(2860, 1000)).toBeCloseTo(65.03, 2);
  expect(marginPctAtPrice(1000, 1500)).toBe(-50);
  expect(marginPctAtPrice(0, 1000)).toBeNull();
});

test('lines, costs and margins follow every change of a recipe, and of the prices behind it', async () => {
  const shift = await startTestShift();
  const espresso = variantId('Espresso');
  const coffee = itemId('Café en grano');
  const { result: screen } = renderHook(
    () => ({
      lines: useRecipeLines(espresso),
      cost: useCostBreakdown(espresso),
      summaries: useRecipeSummaries(),
      upsert: useUpsertRecipeLine(espresso),
      update: useUpdateRecipeLine(espresso),
      remove: useDeleteRecipeLine(espresso),
      changeItem: useMutation(inventoryItemWrites.change),
      changePrice: useUpdateVariant(productId('Espresso')),
    }),
    { wrapper: shift.wrapper },
  );
  // A summary names its product but no variant, so this takes the first one of the product.
  const margin = () =>
    screen.current.summaries.data?.find((one) => one.productId === productId('Espresso'));
  await waitFor(() => expect(screen.current.cost.data).toMatchObject({ totalCost: '198.00' }));
  // The recipe already has this item, so the upsert replaces the quantity and adds no second line.
  // The new total of 396 for 18 means a cost of 22 each.
  const line = { variantId: espresso, inventoryItemId: coffee, quantityRequired: '18' };
  await act(() => screen.current.upsert.mutateAsync(line));
  await waitFor(() => expect(screen.current.cost.data).toMatchObject({ totalCost: '396.00' }));
  const [only] = screen.current.lines.data ?? [];
  const changes = { quantityRequired: '18', wasteFactor: '0.1' };
  await act(() => screen.current.update.mutateAsync({ id: only?.id ?? '', input: changes }));
  // With a waste of 0.1 the line takes 18 / 0.9 = 20, and 20 × 22 = 440. The margin of 1550
  // implies a price of 1990, and 1550 / 1990 is 77.89 %.
  await waitFor(() =>
    expect(screen.current.cost.data).toMatchObject({
      totalCost: '440.00',
      marginAmount: '1550.00',
    }),
  );
  await waitFor(() => expect(margin()?.marginPercent).toBe(77.89));
  // The change is made to the item and not to the recipe, yet the cost has to follow: 20 × 33 =
  // 660.
  await act(() => screen.current.changeItem.mutateAsync({ id: coffee, input: { unitCost: '33' } }));
  await waitFor(() => expect(screen.current.cost.data).toMatchObject({ totalCost: '660.00' }));
  // Twice as much comes in at three times the price.
  const quantity = String(2 * Number(shift.demo.state.inventoryItems.get(coffee)?.quantityOnHand));
  // One part at 33 and two parts at 99 average (33 + 198) / 3 = 77, so the recipe costs 20 × 77 =
  // 1540.
  const bought = openPurchaseOrder(shift.demo, {
    tenantId: RESTAURANT,
    supplierId: supplierId('Distribuidora Los Andes'),
    items: [{ inventoryItemId: coffee, quantityOrdered: quantity, unitCost: '99' }],
  });
  const items = bought.lines.map(({ id }) => ({ purchaseOrderItemId: id, quantity }));
  receive(shift.demo, bought, { items }, 'Ana');
  // The delivery was booked straight in the demo's state, without a mutation of the app, so the
  // cost has to be read again by hand.
  await act(() => screen.current.cost.refetch());
  await waitFor(() => expect(screen.current.cost.data).toMatchObject({ totalCost: '1540.00' }));
  // The new price leaves 2500 - 1540 = 960.
  const price = { id: espresso, input: { price: '2500' } };
  await act(() => screen.current.changePrice.mutateAsync(price));
  await waitFor(() => expect(screen.current.cost.data).toMatchObject({ marginAmount: '960.00' }));
  // This item brings a line without a known cost, which the summary has to report.
  const spice = { ...line, inventoryItemId: itemId('Merkén'), quantityRequired: '1' };
  await act(() => screen.current.upsert.mutateAsync(spice));
  await waitFor(() => expect(margin()?.hasMissingCost).toBe(true));
  await act(() => screen.current.remove.mutateAsync(only?.id ?? ''));
  // The array must match in length too, so this also proves that the coffee line is gone.
  await waitFor(() => expect(screen.current.lines.data).toMatchObject([spice]));
  await shift.end();
});

test('a quantity means the unit that stood beside it, whatever the office makes of the item', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  const shift = await startTestShift();
  // This is the record in the demo's state itself and not a copy, so assigning to it below changes
  // what the server answers.
  const flour = shift.demo.state.inventoryItems.get(itemId('Harina'));
  const dish = variantId('Cazuela de vacuno');
  const onDone = jest.fn();
  const { result } = renderHook(
    () => {
      const { data } = useAllInventoryItems();
      return useRecipeLineForm({ variantId: dish, candidates: data?.items ?? [], onDone });
    },
    { wrapper: shift.wrapper },
  );
  act(() => result.current.chooseItem(itemId('Harina')));
  await waitFor(() => expect(result.current.unit).toBe('kg'));
  act(() => result.current.setQuantity('0.2'));
  // The form still shows kg at this point, and only the submit finds out about g.
  Object.assign(flour ?? {}, { unit: 'g' });
  act(() => result.current.submit());
  // The 0.2 meant as kg is not taken for 0.2 g: the field is emptied and the message names the new
  // unit.
  await waitFor(() => expect(result.current).toMatchObject({ unit: 'g', quantity: '' }));
  expect(result.current.failure?.description).toMatch(/^Harina ahora se lleva en g/);

  // The second attempt is typed beside g, so 200 is stored as it stands, without conversion.
  act(() => result.current.setQuantity('200'));
  act(() => result.current.submit());
  await waitFor(() => expect(onDone).toHaveBeenCalled());
  const lines = [...shift.demo.state.recipeLines.values()];
  expect(
    lines.find((line) => line.variantId === dish && line.inventoryItemId === flour?.id),
  ).toMatchObject({ quantityRequired: '200' });
  await shift.end();
});
