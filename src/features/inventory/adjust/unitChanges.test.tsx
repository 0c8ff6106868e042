/*
 * Checks that an amount typed beside one unit isn't booked once the item has another. Each case
 * opens a sheet on flour, types an amount in kg, switches the stored unit to g and presses save:
 * the field must empty, a message must name the new unit and the stock must stay at 80. A second
 * amount, typed in g, then goes through and closes the sheet.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { itemId } from '#demo/seed/inventory';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { useInventoryItem } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { AdjustStock } from './AdjustStock';
import { ReceiveStockSheet } from './ReceiveStockSheet';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
const onClose = jest.fn();

beforeEach(async () => {
  shift = await startTestShift();
  // One mock serves all cases, so the calls of the case before must be cleared.
  onClose.mockClear();
});
afterEach(() => shift.end());

type Sheet = (props: { item: InventoryItem; onClose: () => void }) => React.ReactNode;

/** As its page shows it. */
function OfFlour({ Sheet }: { Sheet: Sheet }) {
  const { data: item } = useInventoryItem(itemId('Harina'));
  return <PhoneFrame>{item ? <Sheet item={item} onClose={onClose} /> : null}</PhoneFrame>;
}

// The last column is the stock after 500 g: 80 + 500 = 580, 80 - 500 = -420, and a count replaces
// 80 with 500, even with subtract chosen before it. The presses also show that each type keeps its
// own direction.
test.each<[string, Sheet, string[], string, string]>([
  ['Cantidad recibida', ReceiveStockSheet, [], 'Registrar recepción', '580'],
  ['Cuánto sumar', AdjustStock, ['Merma', 'Ajuste manual'], 'Guardar ajuste', '580'],
  ['Cuánto restar', AdjustStock, ['Merma'], 'Guardar ajuste', '-420'],
  ['Cuánto sumar', AdjustStock, ['Merma', '+ Sumar'], 'Guardar ajuste', '580'],
  ['Cantidad contada', AdjustStock, ['− Restar', 'Conteo real'], 'Guardar ajuste', '500'],
])('"%s" means the unit that stood beside it', async (label, Sheet, presses, save, stock) => {
  const flour = shift.demo.state.inventoryItems.get(itemId('Harina'));
  if (!flour) throw new Error('There is no flour.');
  render(<OfFlour Sheet={Sheet} />, { wrapper: shift.wrapper });
  for (const text of presses) fireEvent.press(await screen.findByText(text));
  fireEvent.changeText(await screen.findByLabelText(`${label} (kg)`), '12,5');
  // Changes the demo's stored item directly, behind the open sheet.
  flour.unit = 'g';
  fireEvent.press(screen.getByRole('button', { name: save }));
  // A second tap finds nothing to send.
  const field = await screen.findByLabelText(`${label} (g)`);
  expect(field).toHaveProp('value', '');
  expect(
    screen.getByText(/Harina ahora se lleva en g\. Anotá la cantidad de nuevo\./),
  ).toBeVisible();
  expect(flour.quantityOnHand).toBe('80');

  fireEvent.changeText(field, '500');
  fireEvent.press(screen.getByRole('button', { name: save }));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(flour.quantityOnHand).toBe(stock);
});
