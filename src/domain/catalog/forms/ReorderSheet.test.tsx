/*
 * Tests the reorder sheet through its buttons, with saving replaced by promises that the tests
 * control. One test covers a failed save and a second attempt, the other a sheet that goes away
 * while saving.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { ReorderSheet } from './ReorderSheet';

const items = ['Chico', 'Mediano', 'Grande'].map((name) => ({ id: name, name }));

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

const open = (onSave: () => Promise<void>, onClose: () => void) =>
  render(
    <PhoneFrame>
      <ReorderSheet
        title="Ordenar variantes"
        hint="Así se ofrecen."
        items={items}
        labelOf={({ name }) => name}
        onSave={onSave}
        onClose={onClose}
      />
    </PhoneFrame>,
  );

it('saves the order that the arrows made, and can be tried again', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  // Fails once, then succeeds.
  const onSave = jest.fn().mockRejectedValueOnce(new Error()).mockResolvedValueOnce(undefined);
  const onClose = jest.fn();
  open(onSave, onClose);
  expect(screen.getByRole('button', { name: 'Subir Chico' })).toBeDisabled();

  press('Subir Grande');
  press('Guardar orden');
  // The button is enabled again once the failed attempt has ended; only then can the second press
  // count.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Guardar orden' })).toBeEnabled());
  expect(onClose).not.toHaveBeenCalled();
  press('Guardar orden');
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
  // Grande went from position 2 to 1, and the failure did not undo that.
  expect(onSave).toHaveBeenLastCalledWith([items[0], items[2], items[1]]);
});

it('leaves the next sheet open when it was closed before the order was saved', async () => {
  const onClose = jest.fn();
  // Already resolved, but what waits for it runs later, so the sheet can be unmounted in between.
  const saved = Promise.resolve();
  const sheet = open(() => saved, onClose);
  press('Subir Grande');
  press('Guardar orden');
  sheet.unmount();
  // Lets the save finish before looking: an onClose called late would show here.
  await act(() => saved);
  expect(onClose).not.toHaveBeenCalled();
});
