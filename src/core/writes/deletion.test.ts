/*
 * Deletes a seeded printer before each test and then presses the "Deshacer" of the notice that
 * this leaves, against the demo server. A toast adapter of its own collects the notices, so that a
 * test can read their titles and press the action of the latest. Switches on the demo server make
 * requests or answers go missing, or have them refused. An undo either succeeds in spite of such
 * trouble, or fails and is offered anew.
 */
import '@/core/device/writeBehindStorage';
import { waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import { expectFailures } from '#tests/expectFailures';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { recordWrites } from './recordWrites';
import { runMutation } from './runMutation';

expectFailures();

const id = printerId('Cocina');
const path = `printers/${id}`;
const printer = { queryKey: ['printers'], queryFn: () => apiClient.get('printers').json<[]>() };
const { remove } = recordWrites<{ id: string }, object>({
  path: 'printers',
  list: printer,
  knownBy: [],
  families: [],
  undo: {
    deletedText: 'Eliminada',
    restoredText: 'Restaurada',
    restore: (_id, branch) => apiClient.post(`${path}/restore`, branch),
  },
});
const deletePrinter = { ...remove, meta: { name: 'Cocina' } };

let shift: Awaited<ReturnType<typeof startTestShift>>;
let notices: AddToastOptions[];
const dismissed: string[] = [];
const titles = () => notices.map(({ title }) => title);
const undo = () => notices.at(-1)?.action?.onPress();
const isThere = () => shift.demo.state.printers.get(id)?.deletedAt === null;

beforeEach(async () => {
  shift = await startTestShift();
  notices = [];
  setToastAdapter({
    // The id of a notice is its place in the list, counted from 1: the first gets "1".
    add: (notice) => String(notices.push(notice)),
    dismiss: (notice) => void dismissed.push(notice),
  });
  await runMutation(deletePrinter, id);
  expect(notices).toMatchObject([{ title: 'Eliminada', description: 'Cocina' }]);
  expect(isThere()).toBe(false);
});
afterEach(() => shift.end());

async function restoredByColleague() {
  // The printer has to be restored for real before the switch is added, as that answers the same
  // path with 409. `bringBack` takes a code ending in `_NOT_DELETED` for done, so people still
  // read "Restaurada".
  await apiClient.post(`${path}/restore`);
  const body = { errorCode: 'PRINTER_NOT_DELETED' };
  shift.demo.switches.add({ path: `${path}/restore`, answer: { status: 409, body } });
}

test.each([
  ['a lost answer', () => shift.demo.switches.add({ path: `${path}/restore`, lose: 'answer' })],
  ['a colleague who was first', restoredByColleague],
  ['another branch', () => useCurrentUserStore.getState().setActiveBranch(BRANCHES.beach)],
])('what was deleted comes back despite %s', async (_case, happen) => {
  await happen();
  undo();
  await waitFor(() => expect(titles()).toEqual(['Eliminada', 'Restaurada']));
  expect(isThere()).toBe(true);
});

test('"Deshacer" offers itself until it has worked, or somebody else signs in', async () => {
  // The 503 has to come twice, because `sendAgainIfInDoubt` sends a second time before it leaves
  // the outcome open.
  const failures = [
    [{ times: 99, lose: 'request' }, 'No se pudo recuperar Cocina'],
    [{ times: 2, answer: { status: 503 } }, 'No sabemos si volvió Cocina'],
  ] as const;
  for (const [failure, title] of failures) {
    shift.demo.switches.add({ path: '**', ...failure });
    undo();
    await waitFor(() => expect(notices.at(-1)).toMatchObject({ title, timeout: 0 }));
    shift.demo.switches.clear();
  }
  await shift.handOver('caja@boldo.test');
  // Each failed undo puts its notice in place of the one before in `offers`, so just the last is
  // dismissed.
  expect(dismissed).toEqual([String(notices.length)]);
});
