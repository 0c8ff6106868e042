import { apiClient, setStepUpHandler } from '@/core/api/apiClient';
import { ApiError, RateLimitError } from '@/core/api/apiError';
import { failureOf } from '@/core/errors/failure';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { addOnce } from './addOnce';
import { changeFields } from './changeFields';
import { sendOnce } from './sendOnce';
import { learnedOf } from './unanswered';

const SECOND = 1000;
const HOUR = 3600 * SECOND;
/** What the service has booked. */
let booked: string[] = [];
let notices: AddToastOptions[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}'));
  booked = [];
  notices = [];
  setToastAdapter({
    add: (notice) => String(notices.push(notice)),
    dismiss: (id) => void notices.splice(Number(id) - 1, 1),
  });
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

const book = (attempt: string, seconds: number, refusal?: Error) =>
  sendOnce<string, number>({
    target: 'till',
    attempt,
    doneText: 'El anterior sí se registró.',
    look: async () => booked.length,
    find: async (before) => booked[before] ?? null,
    async send() {
      await new Promise((done) => setTimeout(done, seconds * SECOND));
      if (refusal) throw refusal;
      booked.push(attempt);
      return attempt;
    },
  });

/** What people read, and after how many seconds. */
async function outcomeOf(write: Promise<string>) {
  const start = Date.now();
  let outcome: unknown;
  write.then(
    (answer) => (outcome = answer),
    ({ code, message }) => (outcome = code ?? message),
  );
  while (outcome === undefined) await jest.advanceTimersByTimeAsync(SECOND);
  return [outcome, Math.round((Date.now() - start) / SECOND)];
}

it('stops waiting for a slow service, and waits for the same request when it is pressed again', async () => {
  expect(await outcomeOf(book('5000', 40))).toEqual(['WRITE_ON_ITS_WAY', 15]);
  expect(await outcomeOf(book('5000', 1))).toEqual(['WRITE_ON_ITS_WAY', 15]);
  expect(await outcomeOf(book('5000', 1))).toEqual(['5000', 10]);
  expect(booked).toEqual(['5000']);
  expect(notices).toEqual([]);
  expect(await outcomeOf(book('5000', 1))).toEqual(['5000', 1]);
  expect(booked).toEqual(['5000', '5000']);
});

it.each([
  ['123456', '5000', ['5000']],
  [null, 'Request failed with status 428', []],
])(
  'hurries nobody who looks for the code that the service asks for: %s',
  async (code, read, inTheBooks) => {
    const refusal = { errorCode: 'MFA_STEP_UP_REQUIRED' };
    jest
      .mocked(fetch)
      .mockImplementation(async (_url, request) =>
        new Headers(request?.headers).has('X-MFA-Step-Up-Code')
          ? new Response('{}')
          : new Response(JSON.stringify(refusal), { status: 428 }),
      );
    setStepUpHandler(() => new Promise((type) => setTimeout(type, 70 * SECOND, code)));
    const sensitive = sendOnce<string, number>({
      target: 'till',
      look: async () => booked.length,
      find: async (before) => booked[before] ?? null,
      async send(patience) {
        await apiClient.post('cash-movements', patience);
        booked.push('5000');
        return '5000';
      },
    });
    expect(await outcomeOf(sensitive)).toEqual([read, 70]);
    expect(booked).toEqual(inTheBooks);
    setStepUpHandler(null);
  },
);

it('sends nothing else before it is known what became of that', async () => {
  await outcomeOf(book('5000', 24));
  expect(await outcomeOf(book('7000', 1))).toEqual(['El anterior sí se registró.', 9]);
  expect(await outcomeOf(book('7000', 1))).toEqual(['7000', 1]);
  expect(booked).toEqual(['5000', '7000']);
});

it.each([
  ['hears that it is done', undefined, 'El anterior sí se registró.', ['5000']],
  ['books another one where it was refused', new ApiError(409), '7000', ['7000']],
])('whoever comes back while one is being sent waits for it, and %s', async (...row) => {
  const [, refusal, read, inTheBooks] = row;
  const first = book('5000', 4, refusal).catch(() => undefined);
  expect(await outcomeOf(book('7000', 1))).toEqual([read, refusal ? 5 : 4]);
  await first;
  expect(booked).toEqual(inTheBooks);
});

it('books none of two that are pressed at once before anybody can have read of an earlier one', async () => {
  await outcomeOf(book('5000', 24));
  const read = [book('7000', 1), book('8000', 1)].map(async (one) => (await outcomeOf(one))[0]);
  expect(new Set(await Promise.all(read))).toEqual(new Set(['El anterior sí se registró.']));
  expect(booked).toEqual(['5000']);
});

it('tells whoever has gone on, who may then enter another one', async () => {
  await outcomeOf(book('5000', 24));
  await jest.advanceTimersByTimeAsync(20 * SECOND);
  expect(notices).toMatchObject([{ title: 'Ya quedó registrado', timeout: 0 }]);
  expect(await outcomeOf(book('7000', 1))).toEqual(['7000', 1]);
  expect(booked).toEqual(['5000', '7000']);
});

it.each([
  ['the same again is pressed', '5000', 20],
  ['another one is pressed before anybody can have read that', '7000', 10],
])('asks whether a second one is wanted when %s', async (_, next, seconds) => {
  await outcomeOf(book('5000', 24));
  await jest.advanceTimersByTimeAsync(seconds * SECOND);
  expect(await outcomeOf(book(next, 1))).toEqual(['El anterior sí se registró.', 1]);
  expect(booked).toEqual(['5000']);
  expect(await outcomeOf(book(next, 1))).toEqual([next, 1]);
  expect(booked).toEqual(['5000', next]);
});

it.each([
  ['done', 'Ya quedó registrado'],
  ['not done', 'No quedó registrado'],
])(
  'tells once the service is back that a write was %s over which it had stumbled, until people go on',
  async (outcome, title) => {
    let isDown = true;
    let looks = 0;
    const write = sendOnce<string, number>({
      target: 'till',
      attempt: outcome,
      doneText: 'El anterior sí se registró.',
      look: async () => booked.length,
      async find(before) {
        looks += 1;
        // All who have waited come back at once.
        if (isDown && looks > 2) throw new RateLimitError(10);
        if (isDown) throw new ApiError(500, { status: 500 });
        return booked[before] ?? null;
      },
      async send() {
        if (outcome === 'done') booked.push(outcome);
        throw new ApiError(500, { status: 500 });
      },
    });
    const error = await write.catch((reason: unknown) => reason);
    expect(failureOf(error, { title: 'No se pudo' })).toMatchObject({
      description: expect.stringMatching(/^Puede que ya esté hecho/),
    });
    // Another one isn't sent before that is known.
    expect(await outcomeOf(book('5000', 1))).toEqual(['WRITE_STILL_COMING', 1]);
    await jest.advanceTimersByTimeAsync(40 * SECOND);
    expect(notices).toEqual([]);
    expect(learnedOf(error)).toBeUndefined();
    isDown = false;
    await jest.advanceTimersByTimeAsync(15 * SECOND);
    expect(notices).toMatchObject([{ title }]);
    expect(learnedOf(error)).toBe(outcome);
    await outcomeOf(book('5000', 1));
    expect(notices).toEqual([]);
  },
);

it('tells of a late refusal, after which the same is sent again', async () => {
  const refusal = new ApiError(409, { errorCode: 'POS_SESSION_NOT_OPEN' });
  await outcomeOf(book('5000', 24, refusal));
  await jest.advanceTimersByTimeAsync(10 * SECOND);
  expect(notices).toMatchObject([{ title: 'No quedó registrado' }]);
  expect(await outcomeOf(book('5000', 1))).toEqual(['5000', 1]);
});

it('tells what became of one whose line broke after people had stopped waiting', async () => {
  const write = sendOnce<string, number>({
    target: 'broken line',
    attempt: '5000',
    doneText: 'El anterior sí se registró.',
    look: async () => booked.length,
    find: async (before) => booked[before] ?? null,
    async send() {
      await new Promise((done) => setTimeout(done, 40 * SECOND));
      booked.push('5000');
      throw new TypeError('Failed to fetch');
    },
  });
  expect(await outcomeOf(write)).toEqual(['WRITE_ON_ITS_WAY', 15]);
  await jest.advanceTimersByTimeAsync(60 * SECOND);
  expect(notices).toMatchObject([{ title: 'Ya quedó registrado' }]);
});

it('keeps what may have been refused only as a repetition until somebody could look', async () => {
  let isDown = false;
  const approved = () =>
    sendOnce<string, number>({
      target: 'approved',
      attempt: '5000',
      look: async () => booked.length,
      async find(before) {
        if (isDown) throw new ApiError(503, { status: 503 });
        return booked[before] ?? null;
      },
      async send() {
        booked.push('5000');
        isDown = true;
        throw new ApiError(403, { status: 403 });
      },
      isEcho: () => true,
    });
  await expect(approved()).rejects.toMatchObject({ status: 503 });
  isDown = false;
  expect(await approved()).toBe('5000');
  expect(booked).toEqual(['5000']);
});

it('takes the same for another one when it comes the next day', async () => {
  const stumble = new ApiError(500, { status: 500 });
  await outcomeOf(book('weekly order', 1, stumble));
  // A colleague has seen to it.
  booked.push('weekly order');
  await jest.advanceTimersByTimeAsync(24 * HOUR);
  const next = () => outcomeOf(book('weekly order', 1));
  expect(await next()).toEqual(['El anterior sí se registró.', 1]);
  expect(await next()).toEqual(['weekly order', 1]);
  expect(booked).toHaveLength(2);
});

it('adds another guest of the same name the next day, after the answer to the first one was late', async () => {
  const add = (seconds: number) =>
    sendOnce<string, null>({
      target: 'Ana, 2 people',
      attempt: 'Ana, 2 people',
      look: async () => null,
      // The first one has left the queue.
      find: async () => null,
      async send() {
        await new Promise((done) => setTimeout(done, seconds * SECOND));
        booked.push('Ana');
        return 'Ana';
      },
    });
  expect(await outcomeOf(add(24))).toEqual(['WRITE_ON_ITS_WAY', 15]);
  await jest.advanceTimersByTimeAsync(24 * HOUR);
  await outcomeOf(add(1));
  expect(booked).toHaveLength(2);
});

it('tells of one that arrives after the one that was sent in its place', async () => {
  const rows: { id: string }[] = [];
  const tellOfDoubled = jest.fn();
  const add = (send: () => Promise<{ id: string }>) =>
    addOnce({
      target: 'drawer',
      attempt: '5000',
      doneText: '',
      sent: null,
      list: async () => [...rows],
      isLike: () => true,
      send,
      tellOfDoubled,
    });
  const arrive = (id: string) => {
    rows.push({ id });
    return { id };
  };
  // The app has been open for a while.
  await jest.advanceTimersByTimeAsync(HOUR);
  await expect(add(() => Promise.reject(new ApiError(504, { status: 504 })))).rejects.toThrow();
  await add(async () => arrive('second'));
  await jest.advanceTimersByTimeAsync(30 * SECOND);
  arrive('first');
  await jest.advanceTimersByTimeAsync(60 * SECOND);
  expect(tellOfDoubled).toHaveBeenCalledTimes(1);
});

it('saves the last change again soon after an earlier one has arrived in its place', async () => {
  let price: unknown = 0;
  const save = (wanted: number, isLate = false) => {
    const attempts = [isLate];
    return changeFields(
      'price',
      { price: wanted },
      {
        read: async () => ({ price }),
        async send(fields) {
          const arrive = () => {
            price = fields.price;
          };
          if (!attempts.pop()) return arrive();
          setTimeout(arrive, 40 * SECOND);
          throw new ApiError(504, { status: 504 });
        },
      },
    );
  };
  await save(20_000, true);
  await save(2000);
  await jest.advanceTimersByTimeAsync(41 * SECOND);
  expect([price, notices]).toEqual([20_000, []]);
  await jest.advanceTimersByTimeAsync(15 * SECOND);
  expect(price).toBe(2000);
  await jest.advanceTimersByTimeAsync(HOUR);
  expect(notices).toMatchObject([{ title: 'Lo que guardaste había vuelto a lo de antes' }]);
});

type Hands = {
  save: (dish: string) => Promise<unknown>;
  /** On another device. */
  set: (dish: string) => void;
  pass: (seconds: number) => Promise<unknown>;
};

it.each<[string, number, (hands: Hands) => Promise<unknown>]>([
  [
    'the same person, when nothing can be late any more',
    504,
    async ({ save, pass }) => {
      await pass(50);
      await save('soup');
      await pass(14);
      await save('salad');
    },
  ],
  [
    'a colleague, after the server had only stumbled',
    500,
    async ({ save, set }) => {
      await save('soup');
      set('salad');
    },
  ],
  [
    'a colleague, who does it twice',
    504,
    async ({ save, set, pass }) => {
      await save('soup');
      set('salad');
      await pass(20);
      set('salad');
    },
  ],
  [
    'a colleague, while the device slept',
    504,
    async ({ save, set }) => {
      await save('soup');
      jest.setSystemTime(Date.now() + HOUR);
      set('salad');
    },
  ],
  [
    'a colleague, after the clock was set back',
    504,
    async ({ save, set, pass }) => {
      await save('soup');
      await pass(10);
      jest.setSystemTime(Date.now() - HOUR);
      await pass(80);
      set('salad');
    },
  ],
])('leaves an earlier value that was chosen anew by %s', async (who, status, choose) => {
  let dish = '';
  const set = (wanted: string) => {
    dish = wanted;
  };
  const failures = [new ApiError(status, { status })];
  const save = (wanted: string) =>
    changeFields(
      who,
      { dish: wanted },
      {
        read: async () => ({ dish }),
        async send(fields) {
          set(String(fields.dish));
          const failure = failures.pop();
          if (failure) throw failure;
        },
      },
    );
  const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * SECOND);
  await save('salad');
  await choose({ save, set, pass });
  await pass(120);
  expect(dish).toBe('salad');
});
