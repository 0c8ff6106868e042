/*
 * Runs the sharing hook with printing and the device's share sheet mocked, and collects the titles
 * of toasts in an array. The cases cover a double tap, which must yield one file, and failures,
 * each of which must yield one message and leave the hook ready again.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setToastAdapter } from '@/core/notices/addToast';
import { htmlToPdf } from '@/platform/printHtml';
import { fileSharing } from '@/platform/share';
import { useReportShare } from './useReportShare';

jest.mock('@/platform/printHtml', () => ({ htmlToPdf: jest.fn() }));
jest.mock('@/platform/share', () => ({
  fileSharing: { isAvailable: jest.fn(), share: jest.fn() },
}));

const print = jest.mocked(htmlToPdf);
const device = jest.mocked(fileSharing);
const toasts: string[] = [];
// push returns the new length, which serves as a distinct toast id.
setToastAdapter({ add: ({ title }) => String(toasts.push(title)) });

beforeEach(() => {
  // Emptied in place, because the adapter above keeps pushing to this same array.
  toasts.length = 0;
  device.share.mockReset().mockResolvedValue('shared');
  device.isAvailable.mockResolvedValue(true);
  print.mockResolvedValue('file:///cache/Print/1.pdf');
});

it('prints once, however quickly people tap, and offers the file', async () => {
  const { result } = renderHook(() => useReportShare());
  // Taken once, so both taps call the function of the same render, before isSharing could have
  // changed.
  const { share } = result.current;
  await act(() => Promise.all([share('<p>'), share('<p>')]));
  expect(device.share.mock.calls).toEqual([
    [
      {
        uri: 'file:///cache/Print/1.pdf',
        mimeType: 'application/pdf',
        typeIdentifier: 'com.adobe.pdf',
      },
    ],
  ]);
  expect(toasts).toEqual([]);
});

it.each([
  ['No se pudo generar el PDF', () => print.mockRejectedValue(new Error('no paper'))],
  ['No se pudo generar el PDF', () => device.share.mockRejectedValue(new Error('no app'))],
  [
    'Compartir no está disponible en este dispositivo',
    () => device.isAvailable.mockResolvedValue(false),
  ],
])('says "%s", and can be pressed again', async (title, arrange) => {
  // Runs after beforeEach and overrides one of its successful defaults.
  arrange();
  const { result } = renderHook(() => useReportShare());
  await act(() => result.current.share('<p>'));
  expect(toasts).toEqual([title]);
  expect(result.current.isSharing).toBe(false);
});
