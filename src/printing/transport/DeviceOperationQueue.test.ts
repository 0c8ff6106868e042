/*
 * Holds the queue to its order, its limit and its timeout, with operations that end only when a
 * test says so. setUp gives run, which queues under a name and turns a failure into the first
 * sentence of its message, and end, which finds an operation only once it has started. The clock
 * is a fake one.
 */
import { DeviceOperationQueue } from './DeviceOperationQueue';

const MINUTE = 60_000;

/** Runs an operation that ends when it is told to, and notes when it starts. */
function setUp() {
  const queue = new DeviceOperationQueue();
  const started: string[] = [];
  const ends = new Map<string, { succeed: () => void; fail: () => void }>();
  const run = (printer: string, name: string) =>
    queue
      .run(
        printer,
        () => {
          started.push(name);
          return new Promise<string>((resolve, reject) => {
            ends.set(name, { succeed: () => resolve(name), fail: () => reject(new Error('jam')) });
          });
        },
        MINUTE,
      )
      .catch(({ message }: Error) => message.split('.')[0]);
  return { started, run, end: (name: string) => ends.get(name) };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Lets promises go on without moving the clock; even the first operation starts a step after its
 * call.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

it('fails what waits behind a failure, not what comes after it nor other printers', async () => {
  const { started, run, end } = setUp();
  const [first, waiting, elsewhere] = [run('bar', 'A'), run('bar', 'B'), run('kitchen', 'C')];
  await settle();
  expect(started).toEqual(['A', 'C']);
  end('A')?.fail();
  expect(await first).toBe('jam');
  // D is asked for after the failure was counted, so it runs, while B was waiting already.
  const after = run('bar', 'D');
  expect(await waiting).toBe('Impresión detenida por un fallo anterior');
  await settle();
  expect(started).toEqual(['A', 'C', 'D']);
  end('C')?.succeed();
  end('D')?.succeed();
  expect(await Promise.all([elsewhere, after])).toEqual(['C', 'D']);
});

it('counts the time from the start of an operation, and takes so many only', async () => {
  const { run, end } = setUp();
  const outcomes = Array.from({ length: 20 }, (_, index) => run('bar', `${index}`));
  expect(await run('bar', 'one too many')).toBe(
    'La cola de esta impresora está llena (20 operaciones)',
  );
  // Operation 1 has waited almost a minute by now, yet gets a full one of its own.
  await jest.advanceTimersByTimeAsync(MINUTE - 1);
  end('0')?.succeed();
  expect(await outcomes[0]).toBe('0');
  await jest.advanceTimersByTimeAsync(MINUTE - 1);
  end('1')?.succeed();
  expect(await outcomes[1]).toBe('1');
  await jest.advanceTimersByTimeAsync(MINUTE);
  expect(await outcomes[2]).toBe('La impresora no respondió a tiempo');
});
