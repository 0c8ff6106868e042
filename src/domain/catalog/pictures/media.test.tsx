/*
 * Tests the way of a picture from the library to the form: how a file gets its type and name, how
 * failures are worded, and what the upload hook and `ImagePickerField` do with both. The tables
 * call plain functions. The last group runs against a test shift that records the calls, so it can
 * also prove that nothing was sent. The picker is a mock throughout and returns `photo` unless a
 * test says otherwise.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { ApiError } from '@/core/api/apiError';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { imagePicker } from '@/platform/imagePicker';
import type { ImagePicker } from '@/platform/imagePicker/types';
import { ImagePickerField } from './ImagePickerField';
import { uploadErrorToast } from './uploadErrorToast';
import { toUploadFile } from './uploadFile';
import { useImageUpload } from './useImageUpload';

// An empty module is enough, because `pick` is replaced below.
jest.mock('expo-image-picker', () => ({}));
// The browser's picker is kept except for `pick`, which would need a real file dialog.
jest.mock('@/platform/imagePicker', () => {
  const browser = jest.requireActual('@/platform/imagePicker/index.web');
  return { imagePicker: { ...browser.imagePicker, pick: jest.fn() } };
});

const content = new Blob(['picture']);
/**
 * The size is that of the content: "picture" has 7 bytes.
 */
const photo = { uri: 'blob:https://kova.example/1f', mimeType: 'image/png', size: 7, content };
const pick = jest.mocked((imagePicker as ImagePicker).pick);

const toasts: AddToastOptions[] = [];
// `push` returns the new length, so the toasts get the ids "1", "2" and so on. The adapter keeps
// hold of this array, which is why it is emptied between tests and not replaced.
setToastAdapter({ add: (toast) => String(toasts.push(toast)) });

beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  toasts.length = 0;
  // The reset matters: a photo or null set by one test would otherwise be picked in the next.
  pick.mockReset().mockResolvedValue(photo);
});

// The type given by the device wins over the ending, as with ".png" and image/webp. Without one,
// the ending counts, whatever its case and despite a query. HEIC is refused even when it is called
// a JPEG. The name always follows the type.
test.each([
  ['file:///cache/a.b/FOTO.JPG?v=2#x', undefined, 'image/jpeg', 'image.jpeg'],
  ['file:///cache/a.b/foto', 'image/png', 'image/png', 'image.png'],
  ['file:///cache/.png', 'image/webp', 'image/webp', 'image.webp'],
  ['content://media/images/33', 'image/avif', 'image/avif', 'image.avif'],
  ['file:///cache/foto.heic', 'image/jpeg', undefined, undefined],
  ['blob:https://kova.example/1f', 'image/svg+xml', undefined, undefined],
])('%s of the type %s is sent as %s', (uri, mimeType, type, name) => {
  // For a refused file `type` is undefined, and so is the whole expected value.
  expect(toUploadFile({ uri, mimeType, content })).toEqual(type && { uri, type, name, content });
});

// 413 has its own text, while 502 and the lost connection get the general ones. The unknown code
// and the bare string fall through to the text of the phase, here the upload.
test.each([
  [{ name: 'TimeoutError' }, 'La subida tardó demasiado'],
  [new ApiError(413), 'Imagen muy grande (máx 10 MB)'],
  [{ code: 'ERR_PERMISSION_DENIED' }, 'No se pudo acceder a la foto'],
  [new ApiError(502), 'Error en el servidor'],
  [new TypeError('Network request failed'), 'Sin conexión'],
  [new ApiError(422, { status: 422, code: 'BAD_PICTURE' }), 'No se pudo subir la imagen'],
  ['nothing', 'No se pudo subir la imagen'],
])('%p reads "%s"', (failure, title) => {
  expect(uploadErrorToast(failure).title).toBe(title);
});

test('a code of the device or the server is named, other words are not', () => {
  expect(uploadErrorToast({ code: 'ERR_FAILED_TO_PICK' }, 'selection').description).toBe(
    'Probá con una foto JPG o PNG guardada en el dispositivo. Código: ERR_FAILED_TO_PICK.',
  );
  // Small letters and a space don't make a code, so the description ends with its own last words.
  expect(uploadErrorToast({ code: 'Bad Request' }).description).toMatch(/volvé a intentar\.$/);
});

describe('with the service', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  beforeEach(async () => {
    shift = await startTestShift();
  });
  // Runs after a failed test as well, so that no shift is left open for the next one.
  afterEach(() => shift.end());

  test('a picture is uploaded once, however often it is asked for', async () => {
    const { result } = renderHook(() => useImageUpload('logos'));
    // Both calls start before the first has settled and before a new render, like a quick double
    // press.
    const [url, second] = await act(() =>
      Promise.all([result.current.pickAndUpload(), result.current.pickAndUpload()]),
    );
    expect(second).toBeUndefined();
    expect(shift.takeCalls()).toEqual(['POST media/upload']);
    // Fetching the returned address shows that type and content arrived unchanged.
    const stored = await fetch(url ?? '');
    expect(stored.headers.get('content-type')).toBe('image/png');
    expect(await stored.text()).toBe('picture');
  });

  // Too large, of a wrong type, and a library closed without a choice. The last is no error, so no
  // toast is expected.
  test.each([
    [{ ...photo, size: 12_000_000 }, 'Imagen muy grande (máx 10 MB)'],
    [{ ...photo, mimeType: 'image/tiff' }, 'Formato de imagen no compatible'],
    [null, undefined],
  ])('nothing is sent of %p', async (picked, title) => {
    pick.mockResolvedValue(picked);
    const { result } = renderHook(() => useImageUpload());
    expect(await act(() => result.current.pickAndUpload())).toBeUndefined();
    expect([shift.takeCalls(), toasts[0]?.title]).toEqual([[], title]);
  });

  test('a refused picture leaves the old one, and the field says so', async () => {
    // The service answers the upload with 413, whose text has a title but no description. The
    // field therefore adds its own sentence, the one looked for below.
    shift.demo.switches.add({ path: 'media/upload', answer: { status: 413 } });
    const onChange = jest.fn();
    render(<ImagePickerField value="https://kova.example/old.png" onChange={onChange} />);
    fireEvent.press(screen.getByRole('button', { name: 'Cambiar' }));
    expect(
      await screen.findByText('La foto anterior se conserva. Podés volver a intentarlo.'),
    ).toBeTruthy();
    expect(onChange).not.toHaveBeenCalled();
  });

  test('a deferred picture stays here with its type and content', async () => {
    const onChange = jest.fn();
    render(<ImagePickerField deferred square value={null} onChange={onChange} />);
    fireEvent.press(screen.getByRole('button', { name: 'Agregar foto del producto' }));
    // The press doesn't wait for the picker's promise; this empty turn lets it settle first.
    await act(async () => {});
    expect(onChange).toHaveBeenCalledWith({
      uri: photo.uri,
      name: 'image.png',
      type: 'image/png',
      content,
    });
    // A deferred field only picks, so the service must not hear of the picture yet.
    expect(shift.takeCalls()).toEqual([]);
  });
});
