import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { optionId } from '#demo/seed/catalog';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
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
  await add(/^Harina/, null, '0');
  expect(screen.getByText('Cantidad inválida.')).toBeVisible();

  for (const [item, unit, quantity, line] of [
    [/^Harina/, null, '0,25', 'Harina · 0,25 kg'],
    [/^Carne molida/, 'g', '30', 'Carne molida · 0,03 kg'],
    [/^Leche entera/, 'ml', '250', 'Leche entera · 0,25 L'],
    [/^Huevo/, null, '1.5', 'Huevo · 1,5 unidad'],
  ] as const) {
    await add(item, unit, quantity);
    expect(await screen.findByText(line)).toBeVisible();
  }
  press(/^Insumo/);
  expect(screen.queryByRole('button', { name: /^Harina/ })).toBeNull();
});

it('adds nothing to a recipe that could not be read', async () => {
  shift.demo.switches.add({ method: 'GET', path: '**/recipes', answer: { status: 400 } });
  openRecipe();
  await screen.findByText('No se pudo cargar la receta');
  expect(screen.queryByRole('button', { name: 'Agregar insumo' })).toBeNull();
  press('Reintentar');
  await waitFor(() => expect(screen.getByRole('button', { name: 'Agregar insumo' })).toBeEnabled());
});
