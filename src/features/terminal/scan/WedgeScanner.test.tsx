import { act, render, screen } from '@testing-library/react-native';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { clearLayers, showLayer } from '@/ui/overlay/layers';
import { ScannerKeys } from '@/ui/scanner/ScannerKeys';
import { WedgeScanner } from './WedgeScanner';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));

const open = (id: string) => act(() => showLayer(id, { node: null, onBack: () => undefined }));

it('reads over the products and the open cart, and asks to scan again when a sheet covers them', () => {
  const codes: string[] = [];
  const toasts: AddToastOptions[] = [];
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  const terminal = (openSheets: number) => (
    <WedgeScanner openSheets={openSheets} onScan={(code) => codes.push(code)} />
  );
  /** Answers which keys are kept from pressing anything. */
  function scan(code: string) {
    const keyboard = screen.UNSAFE_getByType(ScannerKeys);
    return [...code, 'Enter'].filter((key) => keyboard.props.onKey(key, 5000)).join('');
  }

  render(terminal(0));
  expect(scan('1111')).toBe('111Enter');
  open('cart');
  screen.rerender(terminal(1));
  scan('2222');
  expect(toasts).toEqual([]);

  open('charge');
  // A PIN may be typed there, but its "Enter" would confirm what nobody has read.
  expect(scan('3333')).toBe('Enter');
  expect(toasts).toMatchObject([{ title: 'No se leyó el código' }]);
  act(clearLayers);
  expect(codes).toEqual(['1111', '2222']);
});
