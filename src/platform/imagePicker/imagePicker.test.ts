/*
 * Follows a picked picture from the library's answer to the form that is sent. The fake file has
 * another size than the library tells, and React Native's own FormData shows the parts as a
 * request would carry them.
 */
import { launchImageLibraryAsync } from 'expo-image-picker';
import { imagePicker } from '.';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({
  File: class {
    /**
     * Far from the 12,000,000 of the asset, so the test sees which of the two sizes is answered.
     */
    size = 3;
    uri: string;
    constructor(...[address]: [string]) {
      this.uri = address;
    }
    get name() {
      return this.uri.split('/').at(-1);
    }
    rename(name: string) {
      // Replaces what follows the last slash: `1f.webp` becomes `1f.webp.jpeg`.
      this.uri = this.uri.replace(/[^/]+$/, name);
    }
  },
}));

test('a picture is sent from its file, which has the ending of what it became', async () => {
  const asset = { uri: 'file:///cache/1f.webp', mimeType: 'image/webp', fileSize: 12_000_000 };
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ assets: [asset] } as never);
  const picked = await imagePicker.pick();
  if (!picked) throw new Error('Nothing was picked');
  expect(picked.size).toBe(3);

  const { default: DeviceForm } = jest.requireActual('react-native/Libraries/Network/FormData');
  // `toForm` takes the global class when it is called, and `getParts` exists only in React
  // Native's.
  globalThis.FormData = DeviceForm;
  const form = imagePicker.toForm({ ...picked, name: 'image.jpeg', type: 'image/jpeg' });
  expect((form as unknown as { getParts: () => object[] }).getParts()).toMatchObject([
    {
      uri: 'file:///cache/1f.webp.jpeg',
      headers: {
        'content-disposition': 'form-data; name="file"; filename="image.jpeg"',
        'content-type': 'image/jpeg',
      },
    },
  ]);
});
