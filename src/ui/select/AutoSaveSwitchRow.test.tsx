/*
 * Checks the switch that saves itself, from the flip to the stored or restored value. Each test
 * renders the row inside a small parent that owns the value, flips it through a real press, and
 * compares what onSave received with what the parent was told. The dialog is mocked, so a test
 * decides how a question is answered and can read which message was shown.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';
import { showDialog } from '../dialog/showDialog';
import { AutoSaveSwitchRow } from './AutoSaveSwitchRow';

// People say yes by default; a test that needs a no overrides a single answer.
jest.mock('../dialog/showDialog', () => ({ showDialog: jest.fn(async () => true) }));

type Row = ComponentProps<typeof AutoSaveSwitchRow>;

const CONFIRMATION = { title: '¿Cerrar la tienda?', message: 'Nadie podrá pedir en línea.' };

/**
 * Keeps the value as a screen would and starts switched off. A roll-back is visible here only if
 * the row reports the old value as well.
 */
function Setting({ onValueChange, ...row }: Omit<Row, 'label' | 'value'>) {
  const [value, setValue] = useState(false);
  return (
    <AutoSaveSwitchRow
      {...row}
      label="Tienda en línea"
      hint="Recibe pedidos"
      value={value}
      onValueChange={(next) => {
        setValue(next);
        onValueChange?.(next);
      }}
    />
  );
}

function renderSetting(row: Partial<Row> & Pick<Row, 'onSave'>) {
  const onValueChange = jest.fn();
  render(<Setting {...row} onValueChange={onValueChange} />);
  // Read late, after the flips. Each call has one argument, so [[true], [false]] flattens to
  // [true, false].
  return () => onValueChange.mock.calls.flat();
}

const toggle = () => screen.getByRole('switch');
/**
 * The async act lets the promises behind a flip settle before the next expectation.
 */
const flip = () =>
  act(async () => {
    fireEvent.press(toggle());
  });

// Clears the recorded calls only; the default yes stays in place.
beforeEach(() => jest.mocked(showDialog).mockClear());

test('moves at once, takes no second flip while saving, and stays when it was saved', async () => {
  // Holds the resolver of the pending save, so the test can look at the row while it is still
  // saving.
  let finish = (_isSaved: boolean) => {};
  const onSave = jest.fn(
    () =>
      new Promise<boolean>((resolve) => {
        finish = resolve;
      }),
  );
  const told = renderSetting({ onSave });
  await flip();
  expect(toggle()).toBeChecked();
  expect(screen.getByText('Recibe pedidos · Guardando…')).toBeOnTheScreen();
  await flip();
  await act(async () => finish(true));
  expect(toggle()).toBeChecked();
  expect(screen.getByText('Recibe pedidos')).toBeOnTheScreen();
  // Two presses, yet one save and one report: the second press reached neither callback.
  expect([onSave.mock.calls, told()]).toEqual([[[true]], [true]]);
});

test.each([
  ['refused', async () => false, false],
  [
    'failed',
    async () => {
      throw new Error('offline');
    },
    true,
  ],
])('goes back when the save was %s', async (_, onSave, isExplained) => {
  const told = renderSetting({ onSave });
  await flip();
  expect(toggle()).not.toBeChecked();
  expect(told()).toEqual([true, false]);
  const titles = jest.mocked(showDialog).mock.calls.map(([{ title }]) => title);
  expect(titles).toEqual(isExplained ? ['No se guardó el cambio'] : []);
});

test('asks first where it has to, and a no changes nothing', async () => {
  const onSave = jest.fn(async () => true);
  const told = renderSetting({ onSave, confirmation: CONFIRMATION, confirmWhen: 'disabling' });
  await flip();
  expect(showDialog).not.toHaveBeenCalled();
  jest.mocked(showDialog).mockResolvedValueOnce(false);
  await flip();
  expect(toggle()).toBeChecked();
  // The refused question left no trace: both lists still hold just the first flip.
  expect([told(), onSave.mock.calls]).toEqual([[true], [[true]]]);
  await flip();
  expect(toggle()).not.toBeChecked();
  expect(told()).toEqual([true, false]);
});
