/*
 * Puts text, money and quantity fields into small forms, types by firing the input's events, and
 * reads back the value, hint and caret that the input was given. The forms hold the text in their
 * own state, so what stands in a field and what a button sends can be told apart: "1.500" is shown
 * where "1500" is sent. A field's error is looked up in its accessibilityHint, where `TextField`
 * repeats it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import Tag from 'lucide-react-native/icons/tag';
import { useState } from 'react';
import { AccessScope } from '@/core/permissions/accessLevels';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { Button } from '../button/Button';
import { MoneyTextField } from '../money/MoneyTextField';
import { QuantityField } from '../money/QuantityField';
import { FormCollapsible } from '../sheet/FormCollapsible';
import { FormWithin } from '../sheet/FormWithin';
import { FailureNote } from '../state/FailureNote';
import { TextField } from './TextField';

test('inside a view-only scope only a field that says so can be typed into', () => {
  setPermissionEnforcement(true);
  render(
    <AccessScope resource="catalog.product">
      <TextField label="Nombre" />
      <TextField label="Buscar" editable />
    </AccessScope>,
  );
  // Switched off before the assertions, so that one that fails does not leave it on for the tests
  // below.
  setPermissionEnforcement(false);
  expect(screen.getByLabelText('Nombre').props.editable).toBe(false);
  expect(screen.getByLabelText('Buscar').props.editable).toBe(true);
});

function Cost() {
  const [value, setValue] = useState('1500');
  return <MoneyTextField label="Costo" value={value} onChangeText={setValue} allowDecimals />;
}

function Price() {
  const [value, setValue] = useState('12500');
  return <MoneyTextField label="Precio" value={value} onChangeText={setValue} />;
}

function PriceForm({ onSend }: { onSend: (price: string) => void }) {
  const [price, setPrice] = useState('');
  return (
    <>
      <MoneyTextField label="Precio" value={price} onChangeText={setPrice} />
      <Button title="Guardar" onPress={() => onSend(price)} />
    </>
  );
}

test('deleting from a grouped amount leaves a whole amount, with the caret at its end', () => {
  render(<Cost />);
  const field = () => screen.getByLabelText('Costo');
  expect(field().props.value).toBe('1.500');
  // One key deleted from "1.500" leaves "1.50". The point was only there for grouping, so this is
  // 150 and not one and a half; the caret belongs after its third digit.
  fireEvent.changeText(field(), '1.50');
  expect(field().props).toMatchObject({ value: '150', selection: { start: 3, end: 3 } });
});

test('a cost that is grouped with a comma tells what it is kept as', () => {
  render(<Cost />);
  const field = () => screen.getByLabelText('Costo');
  const type = (text: string) => {
    // The selection covers the whole amount, so each text takes its place as a pasted one would.
    fireEvent(field(), 'selectionChange', { nativeEvent: { selection: { start: 0, end: 99 } } });
    fireEvent.changeText(field(), text);
  };
  // Where decimals are allowed, a comma starts them: "12,900" is kept as 12,9, and the note says
  // how to write the larger amount. With a point there is nothing to explain.
  type('12,900');
  expect(screen.getByText('Son $12,9. Para $12.900, escribilo sin coma.')).toBeVisible();
  type('12.900');
  expect(screen.queryByText(/^Son /)).toBeNull();
});

test('only what takes the place of a whole price is read without its points', () => {
  render(<Price />);
  const field = () => screen.getByLabelText('Precio');
  const select = (start: number, end: number) =>
    fireEvent(field(), 'selectionChange', { nativeEvent: { selection: { start, end } } });
  // "12.500" has six characters, so all of it is selected. "12.00" takes its place and is read as
  // a price with two decimals: 12.
  select(0, 6);
  fireEvent.changeText(field(), '12.00');
  expect(field().props.value).toBe('12');
  select(0, 2);
  fireEvent.changeText(field(), '12.500');
  // Now the caret only stands at the end, so "12.50" is "12.500" less one digit. Its point still
  // groups, and 1250 is shown as "1.250".
  select(6, 6);
  fireEvent.changeText(field(), '12.50');
  expect(field().props.value).toBe('1.250');
  // This selects "250" in "1.250", and a 7 replaces it. The "1." before it is left over from the
  // grouping, so the result is 17 and not 1,7.
  select(2, 5);
  fireEvent.changeText(field(), '1.7');
  expect(field().props.value).toBe('17');
});

// The last column holds the hints expected of the two fields, in their order on the form. A
// failure names its field without the unit or the asterisk, so "Trae" has to find "Trae (en kg)*".
// One that names no field must leave both without a hint.
test.each([
  ['the box', { field: 'Trae', title: 'Debe ser > 0' }, ['Debe ser > 0', undefined]],
  ['the cost', { field: 'Costo', title: 'Requerido' }, [undefined, 'Requerido']],
  ['no field', { title: 'Sin conexión' }, [undefined, undefined]],
])('a refusal about %s stands there, until it is changed', (_about, failure, said) => {
  const form = (box: string) => (
    <FormWithin>
      <TextField label="Trae (en kg)*" value={box} />
      <TextField label="Costo*" value="" />
      <FailureNote failure={failure} />
    </FormWithin>
  );
  const hints = () =>
    ['Trae (en kg)*', 'Costo*'].map(
      (label) => screen.getByLabelText(label).props.accessibilityHint,
    );
  const { rerender } = render(form('0'));
  expect(hints()).toEqual(said);
  // Only the first field gets another value, so only its refusal goes. The one about the cost
  // stays, as its value is still the refused one.
  rerender(form('12'));
  expect(hints()).toEqual([undefined, said[1]]);
});

/**
 * It has two ways to send the kilos, the button and Enter in the note, and a secondary button that
 * sends a fixed word. An unread number has to stop the first two and let the third through.
 */
function Goods({ onSend }: { onSend: (text: string) => void }) {
  const [kilos, setKilos] = useState('5');
  return (
    <>
      <QuantityField label="Kilos" unit="kg" value={kilos} onChangeText={setKilos} />
      <TextField label="Nota" value="" onSubmitEditing={() => onSend(kilos)} />
      <Button title="Guardar" onPress={() => onSend(kilos)} />
      <Button title="Volver" variant="secondary" onPress={() => onSend('back')} />
    </>
  );
}

test('a number that nobody can read stays as it was typed, and nothing is sent without it', () => {
  const send = jest.fn();
  render(<Goods onSend={send} />);
  const field = () => screen.getByLabelText('Kilos');
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  fireEvent(field(), 'focus');
  // Each key is an event of its own, as the field also has to bear the halfway texts. "2-" is on
  // the way to "2-3", which is no single number.
  for (const text of ['2', '2-', '2-3']) fireEvent.changeText(field(), text);
  expect(field().props).toMatchObject({
    value: '2-3',
    accessibilityHint: 'Escribí un solo número, sin “-”.',
  });
  press('Guardar');
  fireEvent(screen.getByLabelText('Nota'), 'submitEditing', {});
  expect(send).not.toHaveBeenCalled();
  press('Volver');
  expect(send).toHaveBeenCalledWith('back');

  // A fraction is a number that can be read, but it is worked out only on leaving the field. Until
  // then "1/2" stays as typed; afterwards the field shows "0,5", and the form is sent "0.5" with a
  // point.
  for (const text of ['2-', '2', '', '1', '1/', '1/2']) fireEvent.changeText(field(), text);
  expect(field().props.value).toBe('1/2');
  fireEvent(field(), 'blur');
  expect(field().props.value).toBe('0,5');
  press('Guardar');
  expect(send).toHaveBeenLastCalledWith('0.5');
});

test('a price keeps typed decimals in sight, and its reason waits while they may become thousands', () => {
  jest.useFakeTimers();
  const send = jest.fn();
  render(<PriceForm onSend={send} />);
  const field = () => screen.getByLabelText('Precio');
  const type = (...texts: string[]) => {
    for (const text of texts) fireEvent.changeText(field(), text);
  };
  const said = () => field().props.accessibilityHint;
  const save = () => fireEvent.press(screen.getByRole('button', { name: 'Guardar' }));
  fireEvent(field(), 'focus');
  // "1,5" may still become "1,500", so the field gives no reason yet. An attempt to save ends the
  // wait: the reason appears at once and nothing is sent.
  type('1', '1,', '1,5');
  expect([field().props.value, said()]).toEqual(['1,5', undefined]);
  save();
  expect([field().props.value, said()]).toEqual(['1,5', 'Va un número entero.']);
  expect(send).not.toHaveBeenCalled();
  // A further key takes the reason away and the wait begins again. The faked clock brings it back
  // without a real pause.
  type('1,50');
  expect(said()).toBeUndefined();
  act(() => jest.advanceTimersByTime(1500));
  expect(said()).toBe('Va un número entero.');
  // The third digit after the comma settles it: these are thousands, shown with a point.
  type('1,500');
  expect([field().props.value, said()]).toEqual(['1.500', undefined]);
  // Decimals that are all zeros leave the number whole. They stay in sight while typed, are
  // dropped on blur, and "1500" can be sent.
  type('1.500,', '1.500,0', '1.500,00');
  fireEvent(field(), 'blur');
  expect(field().props.value).toBe('1.500');
  save();
  expect(send).toHaveBeenCalledWith('1500');
  jest.useRealTimers();
});

function Priority({ onSend }: { onSend: (text: string) => void }) {
  const [priority, setPriority] = useState('');
  return (
    <>
      <FormCollapsible icon={Tag} title="Cocina" defaultOpen>
        <MoneyTextField label="Prioridad" value={priority} onChangeText={setPriority} />
      </FormCollapsible>
      <Button title="Guardar" onPress={() => onSend(priority)} />
    </>
  );
}

test('a refused number that is folded away comes into sight instead of keeping the form shut', () => {
  const send = jest.fn();
  render(<Priority onSend={send} />);
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  fireEvent.changeText(screen.getByLabelText('Prioridad'), '2-3');
  // Folding the section takes the field out of reach, while its text cannot be read as a number.
  // Saving must open the section again with "2-3" still in it, or nobody could tell why nothing
  // was sent.
  press('Cocina');
  expect(screen.queryByLabelText('Prioridad')).toBeNull();
  press('Guardar');
  expect(screen.getByLabelText('Prioridad').props.value).toBe('2-3');
  expect(send).not.toHaveBeenCalled();
});
