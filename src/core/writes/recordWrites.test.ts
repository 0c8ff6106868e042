/*
 * Puts creating, changing and deleting one kind of record through lost, late and refused answers,
 * and compares what callers hear with what the demo server holds afterwards. Switches on the demo
 * server decide which request or answer is lost, refused or held back; calls made straight through
 * `apiClient` play the colleague, of whom `recordWrites` knows nothing. `createOnce` and
 * `holdsFields` are also tried by themselves, on lists in memory. A shift has to be started before
 * the list is read, and ends after each test.
 */
import '@/core/device/writeBehindStorage';
import { QueryObserver, queryOptions } from '@tanstack/react-query';
import { waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { expectFailures } from '#tests/expectFailures';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { modifierBundleKeys } from '@/core/cache/queryKeys';
import { errorText } from '@/core/errors/errorText';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lateLook } from './changeFields';
import { createOnce } from './createOnce';
import { holdsFields } from './holdsFields';
import { finishLook } from './lookLater';
import { recordWrites } from './recordWrites';
import { runMutation } from './runMutation';

expectFailures();

type Label = { name: string; color: string };

const labelsQuery = queryOptions({
  queryKey: ['labels'],
  queryFn: () => apiClient.get('categories').json<{ items: (Label & { id: string })[] }>(),
});

/**
 * `list` is a plain query here, so `waysTo` can read a record back by finding its id in the list.
 * Without `keepOne`, an older record of the same name is not yet a double.
 */
const labels = recordWrites<Label & { id: string }, Label>({
  path: 'categories',
  list: labelsQuery,
  knownBy: ['name'],
  families: [labelsQuery.queryKey],
});

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
  await queryClient.fetchQuery(labelsQuery);
});
afterEach(() => shift.end());

const SOUPS = { name: 'Sopas', color: '#112233' };
const create = (input = SOUPS) => runMutation(labels.create, input);
/**
 * Asks the state of the server, not the cache. Deleted records stay in that map with a
 * `deletedAt`, and have to be left out.
 */
const stored = (name = SOUPS.name) =>
  [...shift.demo.state.categories.values()].filter(
    (one) => one.name === name && one.deletedAt === null,
  );

test('what the device sent twice by itself is done, although the second answer refuses it', async () => {
  const twice = repeatPosts();
  const made = await create();
  // From here on a post leaves once, so the refusal below is meant for this very attempt and must
  // reach the caller.
  twice.mockRestore();
  expect(stored()).toMatchObject([{ id: made.id }]);
  await expect(create()).rejects.toMatchObject({ errorCode: 'CATEGORY_NAME_DUPLICATE' });
});

test('who may have created something that no list tells of reads to look before repeating it', async () => {
  // Takes away the list that `beforeEach` has read. With the failing GETs below, nothing can tell
  // whether the record is there.
  queryClient.clear();
  const answer = { status: 500 };
  shift.demo.switches.add({ method: 'GET', path: 'categories', times: 9, answer });
  // The record is stored all the same, and only the caller hears of a 500: hence the one that is
  // counted at the end.
  shift.demo.switches.add({ method: 'POST', path: 'categories', lose: 'answer', answer });
  await expect(create()).rejects.toMatchObject({ code: 'WRITE_MAYBE_DONE' });
  expect(stored()).toHaveLength(1);
});

test("a colleague's record of the same name is no answer to this one", async () => {
  await apiClient.post('categories', { json: { ...SOUPS, color: '#445566' } });
  await expect(create()).rejects.toMatchObject({ errorCode: 'CATEGORY_NAME_DUPLICATE' });
  // Taken for our own, it would have gone through `change`, which sends whatever `knownBy` doesn't
  // cover: #445566 would have become #112233.
  expect(stored()).toMatchObject([{ color: '#445566' }]);
});

test('what was sent is known again, though the service has tidied up its name', async () => {
  const listed: { id: string; name: string }[] = [];
  // Does its work and then fails as a browser does without a line, so only the list can tell that
  // it was done.
  const create = jest.fn(async () => {
    listed.push({ id: 'vega', name: 'La Vega' });
    throw new TypeError('Failed to fetch');
  });
  const made = createOnce({
    client: queryClient,
    list: { queryKey: ['markets'], queryFn: async () => [...listed] },
    input: { name: ' la  vega' },
    knownBy: ['name'],
    create,
    change: async (left) => left,
  });
  // The very row from the list: ' la  vega' is matched with 'La Vega' despite case and spaces,
  // which `holdsFields` alone would tell apart. A second call of `create` would have made a second
  // market.
  expect(await made).toBe(listed[0]);
  expect(create).toHaveBeenCalledTimes(1);
});

test('a name that is taken says so, although the server names no reason', async () => {
  const { id } = await create({ ...SOUPS, name: 'Caldos' });
  for (const method of ['PATCH', 'POST']) {
    shift.demo.switches.add({ method, path: 'categories**', answer: { status: 409 } });
  }
  // `inWords` speaks of a name only if the input has one. The same bare 409 to a change of colour
  // would be passed on as it is.
  const change = runMutation(labels.change, { id, input: { name: 'Sopas' } });
  await expect(change.catch(errorText)).resolves.toMatch(/^Nombre repetido/);
  await expect(create().catch(errorText)).resolves.toMatch(/^Nombre repetido/);
});

test('a lost answer stays with its branch: a namesake elsewhere is another record', async () => {
  // Nothing reaches the server, neither the post nor a look, so the attempt stays open without
  // having stored anything.
  const lost = { times: 9, lose: 'request' } as const;
  shift.demo.switches.add({ path: 'categories**', ...lost });
  await expect(create()).rejects.toThrow();
  shift.demo.switches.clear();
  await apiClient.post('categories', { json: { ...SOUPS, color: '#445566' } });
  // The open attempt belongs to the branch before. If it counted here too, the colleague's record
  // would pass for what it left, and be given our colour.
  useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach);
  await expect(create()).rejects.toMatchObject({ errorCode: 'CATEGORY_NAME_DUPLICATE' });
  expect(stored()).toMatchObject([{ color: '#445566' }]);
});

test('a name that is corrected in the same form after an attempt without an answer makes no second record', async () => {
  // One object for all three saves: `create` hands it on through `formOf`, which ties a corrected
  // name to the attempt before it.
  const form = {};
  const save = (name: string) =>
    runMutation({ ...labels.create, meta: { form } }, { ...SOUPS, name });
  const { switches } = shift.demo;
  switches.add({ method: 'POST', path: 'categories', lose: 'answer' });
  // The post above is stored and loses its answer; after that no look gets through either, so the
  // first save ends in doubt.
  switches.add({ path: 'categories**', times: 99, lose: 'request' });
  await expect(save('Sopas')).rejects.toThrow();
  switches.clear();
  await save('Caldos');
  // What the first save had left was renamed. A plain second post would give 1 and 1.
  expect([stored('Sopas').length, stored('Caldos').length]).toEqual([0, 1]);
  // The save before had its answer, so nothing is open any more: another name from the same form
  // is another record, and 'Caldos' stays.
  await save('Guisos');
  expect([stored('Caldos').length, stored('Guisos').length]).toEqual([1, 1]);
});

test('a lost answer to a change or a deletion shows nowhere', async () => {
  const { id } = await create();
  shift.demo.switches.add({ method: 'PATCH', path: 'categories/*', lose: 'answer' });
  const change = { id, input: { color: '#445566' } };
  expect(await runMutation(labels.change, change)).toMatchObject({ color: '#445566' });
  shift.demo.switches.add({ method: 'DELETE', path: 'categories/*', lose: 'answer' });
  await runMutation(labels.remove, id);
  expect(stored()).toEqual([]);
});

test('whoever is told that a change may be done finds it wherever it shows', async () => {
  const { id } = await create();
  // A till reads those of the whole menu again once they are outdated.
  const options = modifierBundleKeys.detail('dish');
  // Nobody watches this entry, and it counts as fresh until something invalidates it.
  queryClient.setQueryData(options, {});
  // Its key is not among `families`, so the refresh that ends the write can't reach it. Only the
  // wider one of `sendAgainIfInDoubt` does, which takes in whatever is being watched.
  const elsewhere = new QueryObserver(queryClient, { ...labelsQuery, queryKey: ['elsewhere'] });
  const stopShowing = elsewhere.subscribe(() => undefined);
  await waitFor(() => expect(elsewhere.getCurrentResult().isSuccess).toBe(true));
  const answer = { status: 500 };
  // Twice, because one stumble is made up for by sending again, and nobody would be told to look.
  shift.demo.switches.add({ method: 'PATCH', path: '**', times: 2, lose: 'answer', answer });
  const change = runMutation(labels.change, { id, input: { color: '#445566' } });
  await expect(change).rejects.toMatchObject(answer);
  const changed = expect.objectContaining({ id, color: '#445566' });
  await waitFor(() => expect(elsewhere.getCurrentResult().data?.items).toContainEqual(changed));
  // `isForPeople` passes over options that no screen shows; otherwise a till would ask anew for
  // each dish.
  expect(queryClient.getQueryState(options)?.isInvalidated).toBe(false);
  stopShowing();
});

test.each([
  ['takes back a later one', [], '#000005'],
  ['finds that a colleague has changed the same', ['#000099'], '#000099'],
])('an earlier change that arrives late %s', async (_what, byColleague, colour) => {
  const { id } = await create();
  const path = `categories/${id}`;
  const change = (color: string) => runMutation(labels.change, { id, input: { color } });
  let arrive = () => {};
  const arrives = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // The first request hangs until `arrive()`, yet the change to #000020 is awaited before that: it
  // has to end well without this answer.
  shift.demo.switches.add({ method: 'PATCH', path, arrives });
  await change('#000020');
  await change('#000005');
  arrive();
  // The late request has now overwritten #000005. Looking any sooner would find nothing to take
  // back.
  await waitFor(() => expect(stored()).toMatchObject([{ color: '#000020' }]));
  for (const color of byColleague) await apiClient.patch(path, { json: { color } });
  // Runs the waiting look at once, without its timer. It finds #000020, the earlier value, and
  // puts #000005 back; #000099 is neither of the two, so it is somebody else's wish and stays.
  await finishLook(lateLook(path));
  expect(stored()).toMatchObject([{ color: colour }]);
});

test('a deletion that is refused is no deletion', async () => {
  const { id } = await create();
  // A 409 is a clear answer: there is no doubt to resolve, and the caller gets it unchanged.
  shift.demo.switches.add({ method: 'DELETE', path: 'categories/*', answer: { status: 409 } });
  await expect(runMutation(labels.remove, id)).rejects.toMatchObject({ status: 409 });
});

test('who changes what a colleague has deleted hears so, and it leaves the list', async () => {
  const { id } = await create();
  const list = new QueryObserver(queryClient, labelsQuery);
  const stopShowing = list.subscribe(() => undefined);
  const isListed = () => list.getCurrentResult().data?.items.some((one) => one.id === id);
  await waitFor(() => expect(isListed()).toBe(true));
  await apiClient.delete(`categories/${id}`);
  const change = runMutation(labels.change, { id, input: { color: '#445566' } });
  await expect(change.catch(errorText)).resolves.toMatch(/^Ya no existe:/);
  // `onError` reads the families again after a 404 as well, but doesn't make the caller wait for
  // it, so the row leaves the list a little later than the error arrives.
  await waitFor(() => expect(isListed()).toBe(false));
  stopShowing();
});

const pepper = { id: 'pepper', name: 'Merkén' };
const own = { id: 'own', name: 'Ajo' };
const twin = { id: 'twin', name: 'Ajo' };

// The columns are the list before, the list after, `isUnique`, and whether people are told. An
// older namesake counts only where `isUnique` is set. In the last case the list lacks `own`, so it
// is another branch's and its twin proves nothing.
test.each([
  ['the same, sent twice by a browser', [], [own, twin], false, true],
  ['another one that a colleague adds at that moment', [], [own, pepper], false, false],
  ['one of that name that was there before', [twin], [twin, own], false, false],
  ['the same where nobody wants two', [twin], [twin, own], true, true],
  ['a namesake in the branch that people have gone on to', [], [twin], true, false],
])('people are told of a double, or not: %s', async (_which, before, after, isUnique, isDouble) => {
  let listed = before;
  const queryFn = jest.fn(async () => listed);
  const tellOfDoubled = jest.fn();
  await createOnce({
    client: queryClient,
    list: { queryKey: ['spices'], queryFn },
    input: { name: own.name },
    knownBy: ['name'],
    async create() {
      // Changes between the two reads: the first sees `before`, the second `after`.
      listed = after;
      return own;
    },
    change: async (left) => left,
    isUnique,
    tellOfDoubled,
  });
  await waitFor(() => expect(queryFn).toHaveBeenCalledTimes(2));
  // Lets whatever follows the second read finish. Without it, the cases that expect no call would
  // pass too early.
  await new Promise(setImmediate);
  expect(tellOfDoubled.mock.calls).toMatchObject(isDouble ? [[{ own, other: twin }]] : []);
  // Somebody may have put it right by hand, and deleted either of them.
  for (const left of isDouble ? [own, twin] : []) {
    // `isThere` reads the list anew and needs both records, so with either one gone there is no
    // double left to speak of.
    listed = [left];
    expect(await tellOfDoubled.mock.lastCall?.[0].isThere()).toBe(false);
  }
});

// Null, undefined and a missing field are the same. A number and a text are compared by value, so
// '1500.00' holds 1500, but two texts are compared as they stand: '007' is not '7'.
test.each([
  [{ notes: null }, { notes: undefined }, true],
  [{ price: '1500.00' }, { price: 1500 }, true],
  [{ price: '1500' }, { price: 1500 }, true],
  [{ price: 1500 }, { price: '1500.00' }, true],
  [{}, { price: null }, true],
  [{ name: 'La Vega' }, { name: 'la vega' }, false],
  [{ price: '1500.00' }, { price: null }, false],
  [{ sku: '007' }, { sku: '7' }, false],
  [{ days: [1, 2] }, { days: [1, 2] }, true],
  [{ days: [1, 2] }, { days: [1, 3] }, false],
  [{ days: [1, 2] }, { days: [1] }, false],
])('%j holds %j: %s', (row, wanted, isHeld) => {
  expect(holdsFields(row, wanted)).toBe(isHeld);
});
