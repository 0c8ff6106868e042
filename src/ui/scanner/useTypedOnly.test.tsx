/*
 * Types into drawn fields key by key, with times set by the test, and checks where the characters
 * end up: in the field, at `onKey` as a code, or in a toast that refuses them. The pause between
 * keys tells a scanner (10 ms) from a person (60 ms), as the hook draws the line at 35. What
 * surrounds the field decides the rest: a `ScannerKeys`, the context of a form, or neither.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { setToastAdapter } from '@/core/notices/addToast';
import { QuantityField } from '../money/QuantityField';
import { TypedWorkContext } from '../sheet/typedWork';
import { TextField, type TextFieldProps } from '../text/TextField';
import { ScannerKeys } from './ScannerKeys';

const submitted = jest.fn();
const onKey = jest.fn();

function Field(props: TextFieldProps) {
  // Needs real state: the hook takes a code out again by calling `onChangeText` with the earlier
  // text.
  const [value, setValue] = useState('0,5');
  return (
    <TextField
      label="Campo"
      value={value}
      onChange={jest.fn()}
      onChangeText={setValue}
      onSubmitEditing={submitted}
      {...props}
    />
  );
}

function Quantity() {
  const [value, setValue] = useState('24');
  return (
    <QuantityField
      label="Campo"
      unit="caja"
      value={value}
      onChangeText={setValue}
      onSubmitEditing={submitted}
    />
  );
}

const field = () => screen.getByLabelText('Campo');

/** One key after the other, and "Enter" at the end, each with its time on the device. */
function type(keys: string, pause: number, isMultiline = false) {
  // A burst starts out with the time 0, so the first key has to come much later to begin a new one
  // and have the field's value noted as what stood before.
  let timeStamp = 9000;
  const change = (key: string) => {
    timeStamp += pause;
    const text = field().props.value + key;
    // The hook notes the key on `change` and reads its notes on `changeText`, so the two must come
    // in this order.
    fireEvent(field(), 'change', { nativeEvent: { text }, timeStamp });
    fireEvent.changeText(field(), text);
  };
  for (const key of keys) change(key);
  // A multiline field gets its Enter as a line break in the text. Trimmed, the burst 7801 plus
  // line break still has the four characters that a code needs.
  if (isMultiline) change('\n');
  else fireEvent(field(), 'submitEditing', { timeStamp: timeStamp + pause });
}

// A code that is handed over puts the 0,5 back and submits nothing. Where capitals are asked for,
// the hook adds no handlers, so the keys stay and Enter submits. At 60 ms each key starts a burst
// of its own, which is too short for a code.
it.each<[string, number, TextFieldProps, string, code: string, submissions: number]>([
  ['a scanner', 10, {}, '0,5', '7801Enter', 0],
  ['a scanner, into a note', 10, { multiline: true }, '0,5', '7801Enter', 0],
  ['a scanner, where codes belong', 10, { autoCapitalize: 'characters' }, '0,57801', '', 1],
  ['a person', 60, {}, '0,57801', '', 1],
])('what is typed by %s', (_case, pause, props, value, code, submissions) => {
  jest.clearAllMocks();
  render(
    <>
      <ScannerKeys isCovered={true} onKey={onKey} />
      <Field {...props} />
    </>,
  );
  type('7801', pause, props.multiline);
  expect(field().props.value).toBe(value);
  expect(onKey.mock.calls.map(([key]) => key).join('')).toBe(code);
  expect(submitted).toHaveBeenCalledTimes(submissions);
});

// Nobody reads codes here. Left in the field, 7801 after 24 would make a quantity of 247801.
it('is never taken for a quantity, nor sends one', () => {
  const add = jest.fn();
  setToastAdapter({ add });
  submitted.mockClear();
  render(<Quantity />);
  fireEvent(field(), 'focus');
  type('7801', 10);
  expect(field().props.value).toBe('24');
  expect(add).toHaveBeenCalledWith(expect.objectContaining({ title: 'No se leyó el código' }));
  expect(submitted).not.toHaveBeenCalled();
  // An Enter 60 ms after the last key is too late to end a code, so it submits.
  type('0', 60);
  expect(submitted).toHaveBeenCalledTimes(1);
});

it.each<[string, number, TextFieldProps, submissions: number]>([
  ['a scanner', 10, {}, 0],
  ['a scanner, where codes belong', 10, { autoCapitalize: 'characters' }, 1],
  ['a person', 60, {}, 1],
])('while nobody reads codes, stays in the field of a form: %s', (_case, pause, props, times) => {
  submitted.mockClear();
  // The hook only looks at whether the context is null, so a bare form will do.
  const form = { note: jest.fn(), leave: jest.fn(), fields: new Set<never>() };
  render(
    <TypedWorkContext value={form}>
      <Field {...props} />
    </TypedWorkContext>,
  );
  type('7801', pause);
  expect(field().props.value).toBe('0,57801');
  expect(submitted).toHaveBeenCalledTimes(times);
});

// Without the context of a form, the Enter of a scanner isn't held back.
it('stays in a search, and sends it', () => {
  submitted.mockClear();
  render(<Field />);
  type('7801', 10);
  expect(field().props.value).toBe('0,57801');
  expect(submitted).toHaveBeenCalledTimes(1);
});
