/*
 * Checks how deviceStore joins choices made before the device has answered with what it holds,
 * over the real key and text. Calling `start` again stands for a restart: a new store with its own
 * queue of early changes, over the same stored text.
 */
import { keyValueStore } from '@/platform/keyValueStore';
import { deviceStore } from './deviceStore';

const KEY = 'favourites';

const start = () =>
  deviceStore<{ ids: string[]; isOpen: boolean }>({
    key: KEY,
    initial: { ids: [], isOpen: false },
    // '{}' gives null here, while a text cut short throws; the store takes both as nothing stored.
    read: (text) => JSON.parse(text).favourites ?? null,
    write: (favourites) => JSON.stringify({ favourites }),
  });

const stored = async () => JSON.parse((await keyValueStore.getItem(KEY)) ?? 'null');

beforeEach(() => keyValueStore.removeItem(KEY));

it('adds what is chosen before the device answered to what the device held', async () => {
  const before = start();
  await before.hydrate();
  before.change(() => ({ ids: ['a'], isOpen: true }));

  const { useStore, change, hydrate } = start();
  // Shows at once on the initial state, then is replayed on the stored one: ['a'] becomes ['a',
  // 'b'], and `isOpen` stays true because this change doesn't return it.
  change(({ ids }) => ({ ids: [...ids, 'b'] }));
  expect(useStore.getState()).toEqual({ ids: ['b'], isOpen: false, hydrated: false });
  await hydrate();
  expect(useStore.getState()).toEqual({ ids: ['a', 'b'], isOpen: true, hydrated: true });
  expect(await stored()).toEqual({ favourites: { ids: ['a', 'b'], isOpen: true } });
});

it.each([null, '{"fav', '{}'])('starts with %j as with nothing, and can be used', async (text) => {
  if (text) await keyValueStore.setItem(KEY, text);
  const { useStore, change, hydrate } = start();
  await hydrate();
  expect(useStore.getState()).toEqual({ ids: [], isOpen: false, hydrated: true });
  change(() => ({ isOpen: true }));
  expect(await stored()).toEqual({ favourites: { ids: [], isOpen: true } });
});

it('writes nothing over what the device could not read', async () => {
  await keyValueStore.setItem(KEY, '{"favourites":{"ids":["a"],"isOpen":true}}');
  const reading = jest.spyOn(keyValueStore, 'getItem').mockRejectedValue(new Error('locked'));
  const { useStore, change, hydrate } = start();
  change(({ ids }) => ({ ids: [...ids, 'b'] }));
  await hydrate();
  expect(useStore.getState()).toMatchObject({ ids: ['b'], hydrated: true });

  reading.mockRestore();
  // Reads the device again, so getItem must work by now. Both queued changes are then replayed on
  // the stored ['a'].
  change(({ ids }) => ({ ids: [...ids, 'c'] }));
  await hydrate();
  expect(await stored()).toEqual({ favourites: { ids: ['a', 'b', 'c'], isOpen: true } });
});
