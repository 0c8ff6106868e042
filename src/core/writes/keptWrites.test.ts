/*
 * Plays out what becomes of a sent write when the app restarts or is open in two windows, against
 * a pretend service that is just the array `booked`. `startApp` loads the write modules afresh
 * over one lasting device store and hands back a function that books through `sendOnce`, or
 * through `addOnce` for rows of a list. Typically a first app sends with a chosen fate, and a test
 * compares what a later app answers with what `booked` holds.
 */
import { number, string } from 'superstruct';
import { setClockAhead } from '#tests/setClockAhead';
import { keyValueStore } from '@/platform/keyValueStore';

const MINUTE = 60_000;

/** What the service has booked, by the ids that it was sent. */
let booked: string[] = [];
/** What the windows of the app do when another one has written something. */
let windows: ((key: string) => void)[] = [];

beforeEach(async () => {
  booked = [];
  windows = [];
  jest.spyOn(console, 'error').mockImplementation();
  // The store outlasts a test, and an entry left there could pass for an unheard write of the next
  // one.
  await keyValueStore.removeItem('kova-unheard-writes');
});
afterEach(() => jest.restoreAllMocks());

type Booking = {
  till?: string;
  attempt: string;
  content?: string;
  isUnique?: boolean;
  /** Whether it is known again by a row of a list. */
  isRow?: boolean;
  fate?: 'no answer' | 'never arrives';
  tellOfDoubled?: () => void;
};

/** The app as it starts anew on the same device, or in another window. Answers what people read of a booking there. */
async function startApp() {
  // Fresh modules have forgotten what they held in memory, as after a restart. The mock spreads
  // the one store imported above, so what was kept on the device is still there.
  jest.resetModules();
  const onChangeElsewhere = (listener: (key: string) => void) => void windows.push(listener);
  jest.doMock('@/platform/keyValueStore', () => ({
    keyValueStore: { ...keyValueStore, isShared: true, onChangeElsewhere },
  }));
  jest.requireActual('@/core/device/writeBehindStorage');
  const { sendOnce } = jest.requireActual<typeof import('./sendOnce')>('./sendOnce');
  const { addOnce } = jest.requireActual<typeof import('./addOnce')>('./addOnce');
  await new Promise((resolve) => setTimeout(resolve));
  let isDown = false;
  const read = async () => {
    if (isDown) throw new TypeError('Network request failed');
    return booked.length;
  };
  return ({ till: target = 'till', attempt, isRow, fate, ...booking }: Booking) => {
    const write = { ...booking, target, attempt, doneText: 'El anterior sí se registró.' };
    // An id that is already booked isn't added again. "no answer" books and then fails, "never
    // arrives" fails without booking. After either, reads in this app fail too until a sending
    // succeeds, while another app has its own `isDown` and can read.
    async function send(id = '') {
      if (fate !== 'never arrives' && !booked.includes(id)) booked.push(id);
      isDown = fate !== undefined;
      if (isDown) throw new TypeError('Network request failed');
      return 'booked';
    }
    const outcome = isRow
      ? addOnce<{ id: string }, string, string>({
          ...write,
          sent: attempt,
          kept: string(),
          list: async () => booked.slice(0, await read()).map((id) => ({ id })),
          isLike: ({ id }, sent) => id === sent,
          send: () => send(attempt),
        })
      : sendOnce<string, number>({
          ...write,
          kept: number(),
          look: read,
          // More bookings than `look` counted mean that the write arrived: with 0 before and
          // `first` booked since, 1 > 0 gives "found".
          find: async (before) => ((await read()) > before ? 'found' : null),
          send: (_patience, id) => send(id),
        });
    return outcome.catch(({ code, message }) => code ?? message);
  };
}

it.each([
  ['', false],
  [', also by its row in a list', true],
])(
  'tells after a restart that the one before is done%s, and then books another one',
  async (_how, isRow) => {
    const book = await startApp();
    await book({ attempt: 'first', isRow, fate: 'no answer' });
    const bookLater = await startApp();
    expect(await bookLater({ attempt: 'second', isRow })).toBe('El anterior sí se registró.');
    // The call before only told of `first` and sent nothing, so it takes another one to book.
    expect(await bookLater({ attempt: 'second', isRow })).toBe('booked');
    expect(booked).toEqual(['first', 'second']);
  },
);

it.each([
  ['at once', 0, 'El anterior sí se registró.'],
  ['much later', 10 * MINUTE, 'booked'],
])(
  'after an answer that nobody can have read, whoever opens the app %s hears of it first',
  async (_when, later, read) => {
    const book = await startApp();
    await book({ attempt: 'first' });
    setClockAhead(later);
    const bookLater = await startApp();
    expect(await bookLater({ attempt: 'second' })).toBe(read);
  },
);

it('finds after a restart what nobody wants twice', async () => {
  const book = await startApp();
  await book({ attempt: 'first', isUnique: true, fate: 'no answer' });
  const bookLater = await startApp();
  expect(await bookLater({ attempt: 'first', isUnique: true })).toBe('found');
  expect(booked).toEqual(['first']);
});

it('sends nothing after a restart while the one before may still arrive', async () => {
  const book = await startApp();
  await book({ attempt: 'first', fate: 'never arrives' });
  const bookLater = await startApp();
  expect(await bookLater({ attempt: 'second' })).toBe('WRITE_STILL_COMING');
  // Until then the lost request might have turned up beside a new one.
  setClockAhead(MINUTE);
  expect(await bookLater({ attempt: 'second' })).toBe('booked');
  expect(booked).toEqual(['second']);
});

it('tells after a restart of one that arrives after the one that was sent in its place', async () => {
  const book = await startApp();
  await book({ attempt: 'cake', isRow: true, fate: 'never arrives' });
  const bookLater = await startApp();
  // Fake timers come after `startApp`, which waits for a timeout that they would hold back.
  jest.useFakeTimers({ doNotFake: ['performance'] });
  // The app has been open for a while.
  await jest.advanceTimersByTimeAsync(10 * MINUTE);
  const tellOfDoubled = jest.fn();
  const outcome = bookLater({ attempt: 'cake', isRow: true, tellOfDoubled });
  await jest.advanceTimersByTimeAsync(MINUTE / 2);
  expect(await outcome).toBe('booked');
  // The late one goes straight into the array, past the check for known ids, so that two rows
  // `cake` stand there.
  booked.push('cake');
  await jest.advanceTimersByTimeAsync(MINUTE);
  jest.useRealTimers();
  expect(tellOfDoubled).toHaveBeenCalledTimes(1);
});

it('goes by the id from before the restart where the server books that once', async () => {
  const book = await startApp();
  await book({ attempt: 'first', content: '$5.000', fate: 'never arrives' });
  const bookLater = await startApp();
  // Equal content makes this a repetition of `first`, and it goes out under that id. Once it is
  // answered, the third one goes by its own.
  expect(await bookLater({ attempt: 'second', content: '$5.000' })).toBe('booked');
  expect(await bookLater({ attempt: 'third', content: '$5.000' })).toBe('booked');
  expect(booked).toEqual(['first', 'third']);
});

it('still knows after a restart what one window has sent when another one has written since', async () => {
  const book = await startApp();
  const bookBeside = await startApp();
  await book({ attempt: 'first', fate: 'no answer' });
  // The windows share this key. The second one hears of the change before it writes, so that its
  // entry joins that of `first` instead of replacing it.
  for (const follow of windows) follow('kova-unheard-writes');
  await new Promise((resolve) => setTimeout(resolve));
  expect(await bookBeside({ till: 'other till', attempt: 'other' })).toBe('booked');
  const bookLater = await startApp();
  expect(await bookLater({ attempt: 'second' })).toBe('El anterior sí se registró.');
});

it('still knows after a restart what one window has sent while another one ended its own', async () => {
  const book = await startApp();
  const bookBeside = await startApp();
  // This one is answered, while the other window's is still unheard under the same key. Whatever
  // the first window saves on ending its own must leave that entry in place.
  await book({ till: 'other till', attempt: 'other' });
  await bookBeside({ attempt: 'first', fate: 'no answer' });
  for (const follow of windows) follow('kova-unheard-writes');
  await new Promise((resolve) => setTimeout(resolve, 400));
  const bookLater = await startApp();
  expect(await bookLater({ attempt: 'second' })).toBe('El anterior sí se registró.');
});
