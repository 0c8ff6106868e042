/**
 * Checks what the tag marks make of the text a device holds, and that marks made before loading
 * survive it. Each test puts a text in storage, loads the module afresh and then hydrates it.
 */
const KEY = 'kova.nfcTags.v1';
const MARK = { url: 'https://boldo.kova.example/q/1', at: '2026-05-04T12:00:00.000Z' };

/** The app as it starts on a device that holds this text. */
async function start(text: string) {
  // The marks live in a module-level store, which would carry over to the next test. Storage and
  // marks are required after the reset so that they use the same fresh modules.
  jest.resetModules();
  const device: typeof import('@/platform/keyValueStore') = require('@/platform/keyValueStore');
  await device.keyValueStore.setItem(KEY, text);
  const marks: typeof import('./nfcTagMarks') = require('./nfcTagMarks');
  return {
    ...marks,
    stored: async () => JSON.parse(String(await device.keyValueStore.getItem(KEY))),
  };
}

test.each([
  ['a list', '[1]', {}],
  ['a number', '7', {}],
  ['half a text', '{"1":', {}],
  [
    'good and bad marks',
    JSON.stringify({
      1: { ...MARK, locked: 'true' },
      2: { url: MARK.url, locked: true },
      3: { ...MARK, url: '' },
      4: null,
      5: { ...MARK, locked: false, hasPassword: true },
    }),
    {
      1: { ...MARK, locked: false },
      2: { url: MARK.url, at: '', locked: true },
      5: { ...MARK, locked: false, hasPassword: true },
    },
  ],
])('the device holds %s', async (_, text, marks) => {
  const store = await start(text);
  await store.hydrateNfcTagMarks();
  expect(store.getNfcMarks()).toEqual(marks);
});

test('a tag written before the screen was opened joins those of before', async () => {
  const store = await start(JSON.stringify({ 1: { ...MARK, locked: false } }));
  // Marked before hydrating: loading has to add the stored marks, not replace this one.
  store.markNfcWritten('2', { ...MARK, locked: true });
  await store.hydrateNfcTagMarks();
  expect(Object.keys(store.getNfcMarks())).toEqual(['1', '2']);
  store.forgetNfcMark('1');
  expect(await store.stored()).toEqual({ 2: { ...MARK, locked: true } });
});
