import { act, render, screen } from '@testing-library/react-native';
import { clearLayers, showLayer } from '@/ui/overlay/layers';
import { ScannerKeys } from '@/ui/scanner/ScannerKeys';
import { WedgeScanner } from './WedgeScanner';

jest.mock('expo-router', () => ({ useIsFocused: () => true }));

const open = (id: string) => act(() => showLayer(id, { node: null, onBack: () => undefined }));

it('listens over the products and the open cart, and under nothing else', () => {
  const codes: string[] = [];
  const terminal = (cartOpen: boolean) => (
    <WedgeScanner cartOpen={cartOpen} onScan={(code) => codes.push(code)} />
  );
  function scan(code: string) {
    const [keyboard] = screen.UNSAFE_queryAllByType(ScannerKeys);
    for (const key of [...code, 'Enter']) keyboard?.props.onKey(key, 5000);
  }

  render(terminal(false));
  scan('products');
  open('cart');
  scan('covered products');
  screen.rerender(terminal(true));
  scan('cart');
  open('charge');
  scan('covered cart');
  act(clearLayers);
  expect(codes).toEqual(['products', 'cart']);
});
