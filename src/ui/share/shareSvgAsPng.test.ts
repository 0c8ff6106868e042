/*
 * Checks `shareSvgAsPng` against a mocked device: the arguments of a successful run, the sentence
 * for each kind of failure and the time limit for a silent drawing. Failures go through
 * `shareFailureMessage` too, so code and wording are tested together.
 */
import { fileSharing } from '@/platform/share';
import { shareFailureMessage } from './shareFailureMessage';
import { type Drawing, type ShareOptions, shareSvgAsPng } from './shareSvgAsPng';

jest.mock('@/platform/share', () => ({
  fileSharing: { isAvailable: jest.fn(), writeCacheFile: jest.fn(), share: jest.fn() },
}));

const device = jest.mocked(fileSharing);
/**
 * Answers at once, inside the call, so no timer has to run in the tests that use it.
 */
const svg: Drawing = { toDataURL: jest.fn((callback) => callback('iVBORw0K')) };
const options = { svg, fileName: 'qr-mesa-5.png', dialogTitle: 'Compartir el cartel del QR' };

// A fresh implementation before each test also replaces the refusals that an earlier row arranged.
beforeEach(() => {
  device.isAvailable.mockResolvedValue(true);
  device.writeCacheFile.mockResolvedValue('file:///cache/qr-mesa-5.png');
  device.share.mockResolvedValue('shared');
});

test('draws the file in whole pixels and opens the share sheet for it', async () => {
  // One side rounds down and the other up: 1240.4 becomes 1240 and 1748.6 becomes 1749.
  const size = { width: 1240.4, height: 1748.6 };
  await expect(shareSvgAsPng({ ...options, size })).resolves.toEqual({ ok: true });
  expect(svg.toDataURL).toHaveBeenCalledWith(expect.anything(), { width: 1240, height: 1749 });
  expect(device.writeCacheFile).toHaveBeenCalledWith('qr-mesa-5.png', 'iVBORw0K');
  expect(device.share).toHaveBeenCalledWith({
    uri: 'file:///cache/qr-mesa-5.png',
    mimeType: 'image/png',
    typeIdentifier: 'public.png',
    dialogTitle: 'Compartir el cartel del QR',
  });
});

/**
 * A function, so that the rejected promise comes into being only when the mock is called and has
 * somebody to handle it.
 */
const refusal = () => Promise.reject(new Error('disk full'));

const nothing = () => undefined;

test.each<[string, Partial<ShareOptions>, () => void]>([
  ['El cartel todavía no terminó de dibujarse.', { svg: null }, nothing],
  [
    'Este dispositivo no permite compartir archivos.',
    {},
    () => device.isAvailable.mockResolvedValue(false),
  ],
  [
    'No se pudo generar la imagen. Probá de nuevo.',
    {
      svg: {
        toDataURL: () => {
          throw new Error('no view');
        },
      },
    },
    nothing,
  ],
  ['(disk full)', {}, () => device.writeCacheFile.mockImplementation(refusal)],
  [
    'No se pudo abrir la hoja de compartir. Probá de nuevo.',
    {},
    () => device.share.mockImplementation(refusal),
  ],
])('says "%s"', async (message, change, arrange) => {
  arrange();
  const result = await shareSvgAsPng({ ...options, ...change });
  // An unexpected success gives an empty text, which contains none of the messages, so the row
  // fails.
  expect(result.ok ? '' : shareFailureMessage(result.failure, 'El cartel')).toContain(message);
});

test('gives up on a drawing that does not answer within 8 seconds', async () => {
  jest.useFakeTimers();
  const settled = jest.fn();
  // Not awaited, because it can settle only after the clock below has moved.
  void shareSvgAsPng({ ...options, svg: { toDataURL: () => undefined } }).then(settled);
  await jest.advanceTimersByTimeAsync(7999);
  expect(settled).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(settled).toHaveBeenCalledWith({ ok: false, failure: { code: 'RENDER_FAILED' } });
});
