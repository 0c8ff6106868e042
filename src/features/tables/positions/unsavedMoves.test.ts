/*
 * Runs the store of unsaved moves against a demo server whose switches delay, refuse or lose
 * answers. Each test moves tables, lets the quiet timer or `saveNow` send them, and then compares
 * the requests received, the places the server holds and what is left in the store. The store
 * belongs to one branch and is taken anew before each test.
 */
import '@/core/device/writeBehindStorage';
import { waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { runClearUserHooks } from '@/core/session/clearUserHooks';
import { tablesQuery } from '@/domain/room/tables/tableQueries';
import { type UnsavedMoves, unsavedMovesOf } from './unsavedMoves';

const PATH = 'dining-tables/positions';

// The app logs each failure that it tells people.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let unsaved: UnsavedMoves;

beforeEach(async () => {
  shift = await startTestShift();
  unsaved = unsavedMovesOf(BRANCHES.center);
});
// The hooks drop pending moves with their timer and forget the branch's store, so no move leaks
// into the next test.
afterEach(async () => {
  runClearUserHooks();
  await shift.end();
});

const move = (code: string, x: number) => unsaved.move(tableId(code), { x, y: 0 });
const placeOf = (code: string) => shift.demo.state.tables.get(tableId(code))?.positionX;
/** What each request moved, as "T1 to 30". */
const saves = () =>
  shift.demo.switches.received
    .filter(({ path }) => path === PATH)
    .map(({ body }) =>
      (body as { positions: { id: string; positionX: number }[] }).positions.map(
        ({ id, positionX }) => `${shift.demo.state.tables.get(id)?.code} to ${positionX}`,
      ),
    );
/**
 * An untouched store is empty too, so this proves something only after a move.
 */
const isSaved = () => waitFor(() => expect(unsaved.store.getState().moves.size).toBe(0));
const isOnItsWay = () => waitFor(() => expect(saves()).toHaveLength(1));

// Table 1 keeps its first place in the order although it is moved twice, and only its last
// position, 30, is sent. The delay keeps that save open while 40 comes in. As 40 differs from the
// 30 that was saved, it stays pending and goes out in a second request.
it('saves once people pause, and what they moved meanwhile after that', async () => {
  shift.demo.switches.add({ path: PATH, delayMs: 300 });
  move('1', 10);
  move('T1', 20);
  move('1', 30);
  await isOnItsWay();
  move('1', 40);
  await isSaved();
  expect(saves()).toEqual([['1 to 30', 'T1 to 20'], ['1 to 40']]);
  expect([placeOf('1'), placeOf('T1')]).toEqual([40, 20]);
});

// The second `saveNow` waits for the save under way, which holds table 1 only, and then sends
// table 2 without the quiet time.
it('sends everything at once when people leave, also what a save on its way has missed', async () => {
  shift.demo.switches.add({ path: PATH, delayMs: 100 });
  move('1', 10);
  const left = unsaved.saveNow();
  await isOnItsWay();
  move('2', 20);
  // Put in the background right after that.
  expect(await Promise.all([left, unsaved.saveNow()])).toEqual([true, true]);
  expect(saves()).toEqual([['1 to 10'], ['2 to 20']]);
});

// The switch fails two requests: the one the timer starts and the one from `saveNow`. Moving table
// 2 in between starts no timer, because the store is marked as failed. Only `retry` clears that
// mark and lets the third request through.
it('waits after a failure until it is told to go on, and loses nothing', async () => {
  shift.demo.switches.add({ path: PATH, times: 2, answer: { status: 503 } });
  move('1', 10);
  await waitFor(() => expect(unsaved.store.getState().hasFailed).toBe(true));
  move('2', 20);
  expect(await unsaved.saveNow()).toBe(false);
  unsaved.retry();
  await isSaved();
  expect(saves()).toEqual([['1 to 10'], ['1 to 10', '2 to 20'], ['1 to 10', '2 to 20']]);
});

it('leaves a table where a colleague has put it since a save failed, and says so', async () => {
  const notices: AddToastOptions[] = [];
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  // `move` reads from this cache where a table stood before. Without that place, a later attempt
  // could not tell that a colleague has moved it.
  await queryClient.fetchQuery(tablesQuery(BRANCHES.center));
  // The second answer is lost, and the first table stands where that has put it.
  shift.demo.switches.add({ path: PATH, answer: { status: 503 } });
  move('1', 10);
  move('2', 20);
  expect(await unsaved.saveNow()).toBe(false);
  shift.demo.switches.add({ path: PATH, lose: 'answer', answer: { status: 500 } });
  expect(await unsaved.saveNow()).toBe(false);
  // 333 is neither where table 2 stood before nor the 20 that was sent, so it counts as moved by
  // somebody else. Table 1 stands at the 10 sent earlier, so its move to 40 still goes out.
  Object.assign(shift.demo.state.tables.get(tableId('2')) ?? {}, { positionX: 333 });
  move('1', 40);
  // Only what the last save tells is compared below.
  notices.length = 0;
  expect(await unsaved.saveNow()).toBe(true);
  expect([placeOf('1'), placeOf('2')]).toEqual([40, 333]);
  expect(notices).toMatchObject([{ title: 'La mesa 2 quedó donde la puso otra persona' }]);
  const shown = queryClient.getQueryData(tablesQuery(BRANCHES.center).queryKey);
  expect(shown?.find(({ id }) => id === tableId('2'))?.positionX).toBe(333);
});

// The cached list still holds table 1 at first, so it is sent along and the whole request is
// refused. Once the list is read again without it, its move is filtered out and table 2 gets
// through.
it('is not held up by a table that a colleague deletes meanwhile', async () => {
  await queryClient.fetchQuery(tablesQuery(BRANCHES.center));
  const deleted = shift.demo.state.tables.get(tableId('1'));
  Object.assign(deleted ?? {}, { deletedAt: '2026-05-01T12:00:00.000Z' });
  move('1', 10);
  move('2', 20);
  expect(await unsaved.saveNow()).toBe(false);
  // With a stale time of 0 the cached list is not reused.
  await queryClient.fetchQuery({ ...tablesQuery(BRANCHES.center), staleTime: 0 });
  expect(await unsaved.saveNow()).toBe(true);
  expect(placeOf('2')).toBe(20);
});

// The timer is still running when the branch changes, and the request must name the branch the
// store was made for, not the active one.
it('saves the tables of a branch there, wherever people have gone on to', async () => {
  move('1', 10);
  await changeBranch(BRANCHES.beach);
  await isSaved();
  const [save] = shift.demo.switches.received.filter(({ path }) => path === PATH);
  expect(save?.headers['x-branch-id']).toBe(BRANCHES.center);
});
