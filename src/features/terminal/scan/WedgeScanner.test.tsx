/*
 * Types codes key by key into a mounted WedgeScanner and checks which reach `onScan` and which end
 * as a toast, depending on how many layers are open compared with `openSheets`.
 */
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
  // All keys of a code arrive at the same moment `at`, so only the distance between codes counts
  // for the 400 ms of a double reading.
  function scan(code: string, at = 5000) {
    const { onKey } = screen.UNSAFE_getByType(ScannerKeys).props;
    for (const key of [...code, 'Enter']) onKey(key, at);
  }

  render(terminal(0));
  // Three equal breads, one of which is read twice.
  for (const at of [5000, 5700, 5900, 6400]) scan('1111', at);
  // 5900 is only 200 ms after 5700 and is dropped, while 6400 is 500 ms after 5900 and counts.
  expect(codes.splice(0)).toEqual(['1111', '1111', '1111']);
  open('cart');
  screen.rerender(terminal(1));
  scan('2222');
  expect(toasts).toEqual([]);

  // Two layers with one allowed, 2 > 1, so the products are covered.
  open('charge');
  scan('3333');
  expect(screen.UNSAFE_getByType(ScannerKeys).props.isCovered).toBe(true);
  // A gift card doesn't leave unpaid.
  scan('KOVA-1A2B-3C4D-5E6F', 8000);
  expect(toasts).toMatchObject([
    { title: 'No se agregó "3333"', timeout: 0 },
    { title: 'No se leyó el código' },
  ]);
  expect(toasts[1]?.timeout).toBeUndefined();
  act(clearLayers);
  expect(codes).toEqual(['2222']);
});
