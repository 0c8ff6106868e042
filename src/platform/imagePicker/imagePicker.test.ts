import { launchImageLibraryAsync } from 'expo-image-picker';
import { imagePicker } from '.';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));
jest.mock('expo-file-system', () => ({
  File: class {
    size = 3;
    uri: string;
    constructor(...[address]: [string]) {
      this.uri = address;
    }
    get name() {
      return this.uri.split('/').at(-1);
    }
    rename(name: string) {
      this.uri = this.uri.replace(/[^/]+$/, name);
    }
    bytes = async () => new TextEncoder().encode('jpg');
  },
}));

test("Expo's own fetch can send a picture, which has the ending of what it became", async () => {
  const asset = { uri: 'file:///cache/1f.webp', mimeType: 'image/webp', fileSize: 12_000_000 };
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ assets: [asset] } as never);
  const picked = await imagePicker.pick();
  expect(picked).toMatchObject({ uri: 'file:///cache/1f.webp.jpeg', size: 3 });

  // On a device forms are React Native's, as Expo mends them.
  const { installFormDataPatch } = jest.requireActual('expo/src/winter/FormData');
  const { default: DeviceForm } = jest.requireActual('react-native/Libraries/Network/FormData');
  globalThis.FormData = installFormDataPatch(DeviceForm);
  const { convertFormDataAsync } = jest.requireActual('expo/src/winter/fetch/convertFormData');
  const content = picked?.content as never;
  const form = imagePicker.toForm({ content, name: 'image.jpeg', type: 'image/jpeg' });
  const { body } = await convertFormDataAsync(form, 'line');
  expect(new TextDecoder().decode(body)).toBe(
    [
      '--line',
      'content-disposition: form-data; name="file"; filename="image.jpeg"',
      'content-type: image/jpeg',
      '',
      'jpg',
      '--line--',
      '',
    ].join('\r\n'),
  );
});
