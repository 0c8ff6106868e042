/*
 * Exercises an option's recipe through the screen against the demo backend, both by itself and
 * inside the option's form. It covers the conversion of units, saving a typed ingredient along
 * with the option, reading without permission and a recipe that fails to load. The shift is
 * started anew before each test, which gives `shift.demo.state` to seed and inspect directly.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { RESTAURANT } from '#demo/seed/businesses';
import { optionId } from '#demo/seed/catalog';
import { itemId } from '#demo/seed/inventory';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';
import { OptionFormSheet } from './OptionFormSheet';
import { OptionRecipeSection } from './OptionRecipeSection';

const QUESO = optionId('Agregados', 'Queso');

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

const openRecipe = () =>
  render(
    <PhoneFrame>
      <OptionRecipeSection optionId={QUESO} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

/**
 * A null `unit` leaves the unit that the form offers by itself. The ingredient is chosen before
 * the unit, and the quantity is typed last.
 */
async function add(item: RegExp, unit: string | null, quantity: string) {
  press(/^Insumo/);
  press(item);
  if (unit) {
    press(/^Unidad/);
    press(unit);
  }
  fireEvent.changeText(screen.getByLabelText(/^Cantidad/), quantity);
  press('Agregar insumo');
}

it('keeps every quantity in the unit of its ingredient', async () => {
  openRecipe();
  await screen.findByText(/^Sin ingredientes/);
  // The refused zero must add nothing; otherwise flour would no longer be offered when the first
  // case below picks it again.
  await add(/^Harina/, null, '0');
  expect(screen.getByText('Cantidad inválida.')).toBeVisible();

  // Quantities typed in a smaller unit are shown in the ingredient's own: 30 g of meat stored in
  // kg gives 0,03 kg, and 250 ml gives 0,25 L. Both a comma and a point are accepted as the
  // decimal mark.
  for (const [item, unit, quantity, line] of [
    [/^Harina/, null, '0,25', 'Harina · 0,25 kg'],
    [/^Carne molida/, 'g', '30', 'Carne molida · 0,03 kg'],
    [/^Leche entera/, 'ml', '250', 'Leche entera · 0,25 L'],
    [/^Huevo/, null, '1.5', 'Huevo · 1,5 unidades'],
  ] as const) {
    await add(item, unit, quantity);
    expect(await screen.findByText(line)).toBeVisible();
  }
  // An ingredient already in the recipe is no longer offered.
  press(/^Insumo/);
  expect(screen.queryByRole('button', { name: /^Harina/ })).toBeNull();
});

it('saves a typed ingredient together with its option', async () => {
  const option = shift.demo.state.modifierOptions.get(QUESO);
  const onClose = jest.fn();
  render(
    <PhoneFrame>
      <OptionFormSheet
        groupId={option?.modifierGroupId ?? ''}
        option={option as unknown as ModifierOption}
        onClose={onClose}
      />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  press('Inventario de esta opción');
  await screen.findByText(/^Sin ingredientes/);
  // Only the quantity is typed and "Agregar insumo" is never pressed, so the sheet's save button
  // has to deal with the unfinished ingredient.
  fireEvent.changeText(screen.getByLabelText(/^Cantidad/), '0,25');
  press('Guardar cambios');
  expect((await screen.findByRole('button', { name: /^Insumo/ })).props.accessibilityHint).toBe(
    'Elegí un insumo.',
  );
  expect(onClose).not.toHaveBeenCalled();
  press(/^Insumo/);
  press(/^Harina/);
  press('Guardar cambios');
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // The comma typed on screen arrives as a point in the stored text. Matching the whole array also
  // proves that the refused first attempt stored nothing and the second stored one line.
  expect([...shift.demo.state.optionRecipes.values()]).toMatchObject([
    { modifierOptionId: QUESO, quantityRequired: '0.25' },
  ]);
});

it('is only looked at by whoever may not change options', async () => {
  shift.demo.state.optionRecipes.set('flour', {
    id: 'flour',
    tenantId: RESTAURANT,
    modifierOptionId: QUESO,
    inventoryItemId: itemId('Harina'),
    quantityRequired: '0.25',
  });
  // Enforcement is switched on outside the component and so outlives it, which is why the test's
  // last line switches it off again.
  setPermissionEnforcement(true);
  useCurrentUserStore.setState(({ permissions }) => ({
    permissions: { ...permissions, CATALOG_MODIFIERS_MANAGE: null },
  }));
  openRecipe();
  await screen.findByText('Harina · 0,25 kg');
  // Without the permission there is neither a remove button on the line nor a form to add another.
  expect(screen.queryAllByRole('button').length).toBe(0);
  setPermissionEnforcement(false);
});

it('adds nothing to a recipe that could not be read', async () => {
  shift.demo.switches.add({ method: 'GET', path: '**/recipes', answer: { status: 400 } });
  openRecipe();
  await screen.findByText('No se pudo cargar la receta');
  expect(screen.queryByRole('button', { name: 'Agregar insumo' })).toBeNull();
  press('Reintentar');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Agregar insumo' })).toBeEnabled());
});
