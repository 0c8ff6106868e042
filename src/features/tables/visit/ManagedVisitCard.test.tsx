/*
 * Renders the card for one table in a test shift whose switches replace the answer at the
 * account's path, and checks what each answer leaves on screen. The shift starts before each test
 * and ends after it, and it supplies the wrapper, the switches and the record of calls. The last
 * test takes the permissions away, and the card then neither draws nor asks.
 */
import '@/core/device/writeBehindStorage';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { tableId } from '#demo/seed/floor';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { ManagedVisitCard } from './ManagedVisitCard';

const PATH = `dining-tables/${tableId('5')}/account`;

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(async () => {
  // One test turns enforcement on; turning it off here keeps that from reaching the next one.
  setPermissionEnforcement(false);
  await shift.end();
});

const open = () => render(<ManagedVisitCard tableId={tableId('5')} />, { wrapper: shift.wrapper });

const account = { status: 'CLOSING', settlementInProgress: true, version: 4 };
const visit = { account, rounds: [1, 2, 3], legacyOpenOrders: 2 };

// A null title stands for a card that draws nothing. The two refusals with 409 differ only in
// their errorCode.
it.each<[string, { status: number; body?: unknown }, string | null]>([
  ['a table without a visit', { status: 404 }, null],
  ['no account', { status: 200, body: { ...visit, account: null } }, null],
  [
    'a branch that keeps no accounts',
    { status: 409, body: { errorCode: 'TABLE_ACCOUNTS_DISABLED' } },
    null,
  ],
  ['another refusal', { status: 409, body: { errorCode: 'OTHER' } }, 'Visita sin verificar'],
  ['a server in trouble', { status: 500 }, 'Visita sin verificar'],
  ['a payment', { status: 200, body: visit }, 'Visita de mesa · 3 pedidos'],
])('answers %s', async (_case, answer, title) => {
  shift.demo.switches.add({ path: PATH, answer });
  open();
  if (title) await screen.findByText(title);
  else await waitFor(() => expect(shift.demo.switches.received[0]?.status).toBe(answer.status));
  expect(screen.toJSON() === null).toBe(title === null);
  // Compared by identity: the row without an account spreads visit into a new object, so it stops
  // here.
  if (answer.body !== visit) return;
  expect(screen.getByRole('button', { name: 'Cobro en curso…' })).toBeDisabled();
  expect(screen.getByText(/Además hay 2 pedidos anteriores pendientes/)).toBeOnTheScreen();
});

it('asks nothing for people who take no orders', async () => {
  setPermissionEnforcement(true);
  act(() => useCurrentUserStore.setState({ permissions: {} }));
  open();
  expect(screen.toJSON()).toBeNull();
  expect(shift.takeCalls()).toEqual([]);
});
