import { fireEvent, render, screen } from '@testing-library/react-native';
import { TextInput } from 'react-native';
import { ScannerKeys } from './ScannerKeys';

it('hands on a line as keys typed at once, with its Enter', () => {
  const onKey = jest.fn();
  render(<ScannerKeys onKey={onKey} />);
  const field = screen.UNSAFE_getByType(TextInput);
  fireEvent(field, 'submitEditing', { nativeEvent: { text: '78' } });
  expect(onKey.mock.calls.map(([key]) => key)).toEqual(['7', '8', 'Enter']);
  expect(new Set(onKey.mock.calls.map(([, at]) => at)).size).toBe(1);
});
