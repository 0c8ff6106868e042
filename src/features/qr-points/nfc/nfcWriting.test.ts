/*
 * Drives the tag writer against a fake NFC library and fake tags, so that lost contact, refusals
 * and passwords can be staged. A test starts a run, holds up a tag and waits for a phase in the
 * writer's store; then it compares the words people read, the link on the tag and the stored
 * marks. The marks outlast a writer, so they are cleared before each test. After an ending,
 * `retry` or `next` has to come before the next touch.
 */
import { waitFor } from '@testing-library/react-native';
import { fakeNfc } from '#tests/nfc/FakeNfcManager';
import { FakeTag } from '#tests/nfc/FakeTag';
import { encodeNdefUriMessage } from '@/domain/room/nfc-tags/ndefUriMessage';
import { createNfcTagWriter, type NfcTagWriter } from './createNfcTagWriter';
import { getNfcSupport } from './nfcSupport';
import { forgetNfcMark, getNfcMarks, markNfcWritten } from './nfcTagMarks';
import { nfcWriteCopy } from './nfcWriteCopy';
import type { NfcWriteSession } from './nfcWriteSession';

// Jest hoists this call above the imports, so the factory loads the fake itself instead of using
// an imported name.
jest.mock(
  'react-native-nfc-manager',
  () => jest.requireActual('#tests/nfc/FakeNfcManager').fakeNfcLibrary,
);

const KEY = { pwd: [1, 2, 3, 4], pack: [5, 6], version: 2 };
const OLD_KEY = { pwd: [9, 8, 7, 6], pack: [5, 4], version: 1 };
const FOREIGN_KEY = { pwd: [1, 1, 1, 1], pack: [2, 2], version: 1 };
/**
 * The order matters: a tag ends up with the first key, KEY, while OLD_KEY only opens tags that
 * were protected before.
 */
const KEYS = new Map([['centre', [KEY, OLD_KEY]]]);

const PAGES_OF_LINK = Array.from({ length: 17 }, (_, index) => 4 + index);
/** Password, its answer, access and where the protection begins. */
const PAGES_OF_PROTECTION = [43, 44, 42, 41];

const targetOf = (table: number) => ({
  id: `0f8fad5b-d9cb-469f-a165-7086772895${String(table).padStart(2, '0')}`,
  name: `Mesa ${table}`,
  url: `https://cocina-boldo.kova.example/q/0f8fad5b-d9cb-469f-a165-7086772895${String(table).padStart(2, '0')}`,
  locationId: 'centre',
});

let writer: NfcTagWriter;

beforeEach(() => {
  fakeNfc.reset();
  for (const id of Object.keys(getNfcMarks())) forgetNfcMark(id);
  writer = createNfcTagWriter(getNfcSupport());
});
afterEach(() => writer.end());

const session = () => writer.store.getState().session;

/** Resolves with what people read then. */
const reach = (...phases: NfcWriteSession['phase'][]) =>
  new Promise<string>((resolve) => {
    // The subscription exists before the first direct look, so `stop` is set even when that look
    // succeeds at once, and a phase reached earlier isn't missed.
    const look = () => {
      if (!phases.includes(session().phase)) return;
      stop();
      resolve(nfcWriteCopy(session()).headline);
    };
    const stop = writer.store.subscribe(look);
    look();
  });

async function touch(tag: FakeTag | null) {
  await fakeNfc.touch(tag);
  return reach('TAG_OK', 'ERROR');
}

test.each([
  ['new ones', null],
  ['those of last year, with the password of then', OLD_KEY],
])(
  'fourteen tags are written whatever page the phone loses contact at: %s',
  async (_, formerKey) => {
    // Pages 4 to 20 and the four of the protection make 21, with two kinds of loss each: 42
    // losses, three for each of the 14 tags.
    const targets = Array.from({ length: 14 }, (_item, index) => targetOf(index + 1));
    const tags = targets.map(({ name }) => new FakeTag(name));
    const losses = [...PAGES_OF_LINK, ...PAGES_OF_PROTECTION].flatMap((page) => [
      { page, isDone: false },
      { page, isDone: true },
    ]);
    for (const [index, tag] of tags.entries()) {
      // A break between pages 43 and 44 leaves the new password beside the old answer. KEY is then
      // answered with 5, 4, which is OLD_KEY's, and the writer still has to open that tag.
      if (formerKey) {
        tag.protect(formerKey);
        const { id, url } = targetOf(index + 1);
        markNfcWritten(id, { url, at: '', locked: false, hasPassword: true });
      }
      // The first tag gets both losses of page 4 and one of page 5; the last one ends with both of
      // page 41.
      tag.losses = losses.slice(index * 3, index * 3 + 3);
    }

    writer.start(targets, false, KEYS);
    for (const [index, tag] of tags.entries()) {
      for (let attempt = 0; attempt < 3; attempt++) {
        // Even a loss at the first page counts as half written, because the flag is raised before
        // the first write command.
        expect(await touch(tag)).toBe('No se pudo grabar');
        // Whatever it held before is gone.
        expect(getNfcMarks()).not.toHaveProperty(targetOf(index + 1).id);
        writer.retry();
      }
      expect(await touch(tag)).toBe('Grabado');
      writer.next();
      // Somebody tries out the tag that was just written.
      if (index === 4) {
        await fakeNfc.touch(tag);
        expect(session().phase).toBe('WAITING');
      }
    }

    expect(session()).toMatchObject({ phase: 'FINISHED', failed: [] });
    expect(session().ok).toHaveLength(14);
    expect(tags.map(({ link }) => link)).toEqual(targets.map(({ url }) => url));
    for (const tag of tags) expect(tag.protection).toEqual({ pwd: KEY.pwd, pack: KEY.pack });
    expect(Object.values(getNfcMarks())).toEqual(
      targets.map(({ url }) => ({
        url,
        at: expect.any(String),
        locked: false,
        hasPassword: true,
      })),
    );
  },
);

test('a tag counts as locked only when it says so', async () => {
  const [stubborn, good] = [new FakeTag('a'), new FakeTag('b')];
  stubborn.refusesLock = true;
  writer.start([targetOf(1), targetOf(2)], true);
  expect(await touch(stubborn)).toBe('Grabado, pero sin bloquear');
  writer.next();
  expect(await touch(good)).toBe('Grabado y bloqueado');
  // The mark is stored as unlocked before the lock is tried, and stored again once it succeeds, so
  // a refusal leaves false.
  expect(Object.values(getNfcMarks()).map(({ locked }) => locked)).toEqual([false, true]);
  expect([stubborn.link, good.link]).toEqual([targetOf(1).url, targetOf(2).url]);

  // A second tag for the same point breaks off: the locked one is as good as before.
  const broken = new FakeTag('c');
  broken.losses = [{ page: 6, isDone: false }];
  writer = createNfcTagWriter(getNfcSupport());
  writer.start([targetOf(2)], false);
  expect(await touch(broken)).toBe('No se pudo grabar');
  expect(getNfcMarks()).toMatchObject({ [targetOf(2).id]: { locked: true } });
});

test.each<[string, string, (tag: FakeTag) => unknown, typeof KEYS?]>([
  [
    'a phone without a reader',
    'no tiene lector NFC',
    () => Object.assign(fakeNfc, { hasReader: false }),
  ],
  ['a reader that is off', 'El NFC está apagado', () => Object.assign(fakeNfc, { isOn: false })],
  ['a locked tag', 'ya está bloqueado', (tag) => Object.assign(tag, { isLocked: true })],
  [
    'a tag that takes no link',
    'rechazó la escritura',
    (tag) => Object.assign(tag, { lockedPage: 4 }),
  ],
  ["another business's tag", 'ya está bloqueado', (tag) => tag.protect(FOREIGN_KEY)],
  [
    'our own tag, taken away before it knew the password',
    'se perdió el contacto',
    (tag) => {
      // The password gets no answer that fits, just as with a foreign tag. Reading the settings
      // again tells the two apart: here it fails, so lost contact is reported and not a locked
      // tag.
      tag.protect(KEY);
      tag.leavesAtPassword = true;
    },
  ],
  [
    'a tag with a password, in a run without,',
    'o tiene contraseña',
    (tag) => tag.protect(KEY),
    new Map(),
  ],
  ['a small tag', '(72 bytes y el tag tiene 48)', () => Object.assign(fakeNfc, { capacity: 48 })],
])('%s is left alone, and people read why', async (_, reason, prepare, keys = KEYS) => {
  const tag = new FakeTag('a');
  prepare(tag);
  writer.start([targetOf(1)], false, keys);
  // Not awaited, because with the reader missing or off the run fails before it asks for a tag.
  void fakeNfc.touch(tag);
  await reach('ERROR');
  expect(nfcWriteCopy(session()).hint).toContain(reason);
  expect([tag.link, getNfcMarks()]).toEqual([null, {}]);
});

test('the tag that a colleague stuck on another table is changed only when it is held up again', async () => {
  const tag = new FakeTag('a');
  tag.writeMessage(encodeNdefUriMessage(targetOf(9).url));
  tag.protect(KEY);
  markNfcWritten(targetOf(9).id, { url: targetOf(9).url, at: '', locked: false });
  writer.start([targetOf(1)], false, KEYS);
  await fakeNfc.touch(tag);
  await waitFor(() => expect(writer.store.getState().passedTag).toBe('OF_ANOTHER_POINT'));
  // The phone stays where it is: the next wait finds the tag again.
  const ending = touch(tag);
  // While the tag answers, the writer reads page 0 every 100 ms. More than two commands show that
  // it is waiting there, with the link still that of table 9.
  const commands = jest.spyOn(tag, 'transceive');
  await waitFor(() => expect(commands.mock.calls.length).toBeGreaterThan(2));
  expect(tag.link).toBe(targetOf(9).url);
  // Lifting makes that read fail, which ends the wait. The tag's id is already noted as
  // questioned, so the next find writes it.
  fakeNfc.lift();
  expect(await ending).toBe('Grabado');
  expect(tag.link).toBe(targetOf(1).url);
  expect(Object.keys(getNfcMarks())).toEqual([targetOf(1).id]);
});

test('a tag that its sheet leaves half-way is not taken for a good one', async () => {
  const target = targetOf(1);
  markNfcWritten(target.id, { url: target.url, at: '', locked: false, hasPassword: true });
  let goOn = () => {};
  fakeNfc.pause = new Promise((resolve) => {
    goOn = resolve;
  });
  writer.start([target], false, KEYS);
  await fakeNfc.touch(new FakeTag('a'));
  await reach('WRITING');
  // Ended in the middle of writing: the old mark has to go before the writer notices that nobody
  // waits, or the table would still count as done.
  writer.end();
  goOn();
  await waitFor(() => expect(getNfcMarks()).toEqual({}));
});

test('a run that ends with a tag that failed says how many are left', async () => {
  writer.start([targetOf(1), targetOf(2)], false);
  await touch(null);
  writer.next();
  await touch(new FakeTag('b'));
  writer.next();
  expect(nfcWriteCopy(session())).toMatchObject({
    headline: '1 tag grabado',
    hint: 'Quedan 1 sin grabar (1 con error). Podés retomarlos cuando quieras.',
  });
});

test('a payment card is no tag, and a second tap or a late one does no harm', async () => {
  writer.start([targetOf(1), targetOf(2)], false);
  // Ignored while a run is on: the tag below ends as 'Grabado', without a lock, and the progress
  // still counts two tables.
  writer.start([targetOf(2)], true);
  await touch(null);
  expect(nfcWriteCopy(session()).hint).toContain('no está formateado');
  writer.retry();
  writer.retry();
  const tag = new FakeTag('a');
  expect(await touch(tag)).toBe('Grabado');
  writer.cancel();
  writer.next();
  writer.next();
  expect(nfcWriteCopy(session()).progress).toBe('Mesa 2 · 2 de 2');
  // Now a tag is awaited, so this ends the run; table 2 is left over but not counted as an error.
  writer.cancel();
  expect(nfcWriteCopy(session())).toEqual({
    headline: '1 tag grabado',
    hint: 'Quedan 1 sin grabar. Podés retomarlos cuando quieras.',
    progress: '',
  });
});
