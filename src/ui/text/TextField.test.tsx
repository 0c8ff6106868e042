import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { AccessScope } from '@/core/permissions/accessLevels';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { MoneyTextField } from '../money/MoneyTextField';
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

test('deleting from a grouped amount leaves a whole amount, with the caret at its end', () => {
  render(<Cost />);
  const field = () => screen.getByLabelText('Costo');
  expect(field().props.value).toBe('1.500');
  fireEvent.changeText(field(), '1.50');
  expect(field().props).toMatchObject({ value: '150', selection: { start: 3, end: 3 } });
});

test('only what takes the place of a whole price is read without its points', () => {
  render(<Price />);
  const field = () => screen.getByLabelText('Precio');
  const select = (start: number, end: number) =>
    fireEvent(field(), 'selectionChange', { nativeEvent: { selection: { start, end } } });
  select(0, 6);
  fireEvent.changeText(field(), '12.50');
  expect(field().props.value).toBe('12');
  select(0, 2);
  fireEvent.changeText(field(), '12.500');
  select(6, 6);
  fireEvent.changeText(field(), '12.50');
  expect(field().props.value).toBe('1.250');
  select(2, 5);
  fireEvent.changeText(field(), '1.7');
  expect(field().props.value).toBe('17');
});

const retry = { label: 'Reintentar', onPress: jest.fn() };

test.each([
  ['El nombre es obligatorio.', {}, ['El nombre es obligatorio.']],
  ['Sin conexión', { description: 'Verifica tu red.' }, []],
  ['No se pudo cargar la lista.', { action: retry }, []],
])(
  'an empty field that is needed says what its form misses, and no more: "%s"',
  (title, rest, said) => {
    render(
      <FormWithin>
        <TextField label="Nombre*" value="" />
        <FailureNote failure={{ title, ...rest }} />
      </FormWithin>,
    );
    const { accessibilityHint } = screen.getByLabelText('Nombre*').props;
    expect([accessibilityHint].filter(Boolean)).toEqual(said);
  },
);
