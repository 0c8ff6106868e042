/*
 * Fires the hidden field's change and submit events by hand, and records in a mock which keys are
 * handed on.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { TextInput } from 'react-native';
import { ScannerKeys } from './ScannerKeys';

it('hands on a line as keys typed at once, with its Enter', () => {
  const onKey = jest.fn();
  render(<ScannerKeys isCovered={false} onKey={onKey} />);
  const field = screen.UNSAFE_getByType(TextInput);
  fireEvent(field, 'submitEditing', { nativeEvent: { text: '78' } });
  expect(onKey.mock.calls.map(([key]) => key)).toEqual(['7', '8', 'Enter']);
  // One time for the whole line means 0 ms between its keys, which a barcode buffer takes for a
  // burst.
  expect(new Set(onKey.mock.calls.map(([, at]) => at)).size).toBe(1);
});

it.each([
  ['refuses to clear the field', ['78', '7891']],
  ['clears the field', ['78', '91']],
  ['clears the field before the same code', ['78', '78']],
])('keeps two codes apart when Android %s', (_case, [first = '', second = '']) => {
  const onKey = jest.fn();
  render(<ScannerKeys isCovered={false} onKey={onKey} />);
  const field = screen.UNSAFE_getByType(TextInput);
  for (const text of [first, second]) {
    fireEvent.changeText(field, text);
    fireEvent(field, 'submitEditing', { nativeEvent: { text } });
  }
  const lines = onKey.mock.calls
    .map(([key]) => key)
    .join('')
    .split('Enter');
  // When the field still holds "78", the line "7891" must hand on "91" only. The empty string is
  // what `split` leaves after the last Enter.
  expect(lines).toEqual(['78', second.slice(-2), '']);
});
