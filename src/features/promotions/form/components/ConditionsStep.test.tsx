/*
 * Renders the conditions step over the demo catalogue to see how it treats chosen entries that
 * have since been paused, hidden or deleted. The bare import stands first so that its side effects
 * run before the modules below are loaded.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { categoryId, productId } from '#demo/seed/catalog';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { toFormValues } from '../promotionValues';
import { ConditionsStep } from './ConditionsStep';

test('what is paused or hidden keeps its name in a promotion, and is no longer offered', async () => {
  const shift = await startTestShift();
  const { products, categories } = shift.demo.state;
  const [paused, hidden, deleted] = ['Ave palta', 'Postres', 'Chorrillana'];
  Object.assign(products.get(productId(paused)) ?? {}, { isActive: false });
  Object.assign(categories.get(categoryId(hidden)) ?? {}, { isActive: false });
  products.delete(productId(deleted));
  // `change` does nothing in this test, so the selection moves only when the test renders again
  // with other fields.
  const fields = {
    ...toFormValues(),
    type: 'ITEM_DISCOUNT' as const,
    productIds: [productId(paused), productId(deleted)],
    categoryIds: [categoryId(hidden)],
  };
  const { rerender } = render(
    <PhoneFrame>
      <ConditionsStep fields={fields} change={() => {}} />
    </PhoneFrame>,
    shift,
  );
  // Pills read "…" until the lists arrive, hence the waiting. The deleted product has no name left
  // and shows the fallback.
  for (const name of [paused, hidden, 'Ya no está en el catálogo']) {
    expect(await screen.findByRole('button', { name: `Quitar ${name}` })).toBeVisible();
  }

  // With nothing chosen, an entry missing from the list can't be missing merely because it is
  // already selected.
  rerender(
    <PhoneFrame>
      <ConditionsStep fields={{ ...fields, productIds: [], categoryIds: [] }} change={() => {}} />
    </PhoneFrame>,
  );
  for (const [list, offered, left] of [
    ['Agregar categoría', 'Bebidas', hidden],
    ['Agregar producto', 'Barros Luco', paused],
  ] as const) {
    // Finding the offered entry first proves that the list is open and filled before the absence
    // of the other is checked.
    fireEvent.press(screen.getByRole('button', { name: list }));
    const option = await screen.findByRole('button', { name: offered });
    expect(screen.queryByRole('button', { name: left }) === null).toBe(true);
    fireEvent.press(option);
  }
  await shift.end();
});
