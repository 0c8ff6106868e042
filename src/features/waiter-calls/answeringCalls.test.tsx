/*
 * Runs the overlay and the sheet of active calls against the demo server, with sound and app state
 * replaced by mocks. A call is made on the demo server and, where the device should know of it,
 * also put into the incoming calls store. Switches then make single requests fail or get lost, and
 * the tests compare what is on screen, the toasts and the server's own state. Store, toasts and
 * shift are set up anew before each test.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { found } from '#demo/engine/refusal';
import { callWaiter } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { finishLook } from '@/core/writes/lookLater';
import { incomingCallsStore } from '@/domain/room/service-calls/incomingCallsStore';
import { readServiceCallEvent } from '@/domain/room/service-calls/serviceCallEvents';
import { ActiveCallsSheet } from './ActiveCallsSheet';
import { WaiterCallOverlayHost } from './WaiterCallOverlayHost';

/**
 * Jest lifts the mocks above the imports and lets their factories use outer variables only if the
 * names begin with "mock".
 */
const mockRings: string[] = [];
jest.mock('@/platform/audio', () => ({
  audio: {
    createPlayer: () => ({
      play: async () => void mockRings.push('play'),
      stop: () => mockRings.push('stop'),
      release: () => {},
    }),
  },
}));

// The app counts as in front throughout, for otherwise no start would ring.
jest.mock('@/platform/appState', () => ({
  appState: { isActive: () => true, subscribe: () => () => {} },
}));

// Faults that the user is told of are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
const toasts: AddToastOptions[] = [];

beforeEach(async () => {
  setPermissionEnforcement(true);
  // push answers the new length, so the toasts get the ids "1", "2" and so on.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
  toasts.length = 0;
  shift = await startTestShift();
  // Calls that the demo starts with would upset the exact counts and the order below.
  shift.demo.state.serviceCalls.clear();
  incomingCallsStore.clearAll();
});
afterEach(() => shift.end());

const open = (element: ReactNode) =>
  render(<PhoneFrame>{element}</PhoneFrame>, { wrapper: shift.wrapper });

/** A guest calls, and this device hears of it. */
function ring(table: string) {
  // The demo keeps the call's key as id, while the event wants it as callId.
  const { id: callId, ...call } = callWaiter(shift.demo, { table });
  const event = found(readServiceCallEvent({ ...call, callId, tableCode: table }), 'the call');
  act(() => incomingCallsStore.upsert(event));
  return event;
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

/**
 * The buttons of a new overlay are not enabled at once, so a press has to wait for that.
 */
async function readAndPress(name: string) {
  await waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled());
  press(name);
}

it('puts one guest after another before the waiter, with a ring for each', async () => {
  open(<WaiterCallOverlayHost />);
  ring('T1');
  ring('4');
  ring('B2');
  expect(screen.getByText('Mesa T1')).toBeVisible();
  // T1 is in front, which leaves 4 and B2 as the two others.
  expect(screen.getByText('+2 llamadas más esperando')).toBeVisible();
  await readAndPress('Silenciar aviso');
  // This press comes at once and meets the overlay of table 4, whose button isn't enabled yet.
  // Table 4 must therefore stay.
  press('Silenciar aviso');
  expect(screen.getByText('Mesa 4')).toBeVisible();
  expect(screen.getByText('+1 llamada más esperando')).toBeVisible();

  const path = 'table-service-calls/*/acknowledge';
  // Fails one request: the attempt for table 4 gets the 500, the one for B2 afterwards goes
  // through.
  shift.demo.switches.add({ path, answer: { status: 500 } });
  await readAndPress('Atender');
  expect(await screen.findByText('Mesa B2')).toBeVisible();
  expect(toasts).toHaveLength(1);
  await readAndPress('Atender');
  const statuses = () => [...shift.demo.state.serviceCalls.values()].map(({ status }) => status);
  // In the order of the calls T1, 4, B2: silencing T1 told the server nothing, and the answer for
  // 4 was refused, so both still ring there.
  await waitFor(() => expect(statuses()).toEqual(['RINGING', 'RINGING', 'ACKNOWLEDGED']));
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Atender' })).toBeNull());
  // One play for each call that came to the front: T1, then 4 after the dismissal, then B2 after
  // the failure. Joining the line played nothing.
  expect(mockRings.join(' ').match(/play/g)).toHaveLength(3);
  expect(mockRings.at(-1)).toBe('stop');

  // The line has held, so that nothing else looks for the guest whom nobody attends.
  await act(() => finishLook('missed calls'));
  // Table 4 is back after its failed answer. T1 was silenced and stays away, so nobody else is
  // counted as waiting.
  expect(screen.getByText('Mesa 4')).toBeVisible();
  expect(screen.queryByText(/más esperando/)).toBeNull();
});

it('says that a colleague was faster, and nothing when only the own answer got lost', async () => {
  open(<WaiterCallOverlayHost />);
  ring('T1');
  const [call] = shift.demo.state.serviceCalls.values();
  // Changes the server's state only. The device hears nothing of it and still offers the call.
  Object.assign(call ?? {}, { status: 'ACKNOWLEDGED', assignedUserId: 'a colleague' });
  await readAndPress('Atender');
  await waitFor(() => expect(toasts).toHaveLength(1));
  // splice also empties the list, so that the check at the end sees only what the second call
  // brings.
  expect(toasts.splice(0)).toMatchObject([{ title: 'Un colega ya atiende la mesa T1' }]);
  const isGone = (table: string) =>
    waitFor(() => expect(screen.queryAllByText(`Mesa ${table}`)).toHaveLength(0));
  await isGone('T1');

  ring('4');
  // The acknowledgement takes effect on the server and only the reply is lost, so the call counts
  // as attended by this user and no toast is due.
  shift.demo.switches.add({ path: 'table-service-calls/*/acknowledge', lose: 'answer' });
  await readAndPress('Atender');
  await isGone('4');
  expect(toasts).toEqual([]);
});

// The second value tells whether T1 is shown again once the network is back: a failed answer must
// not lose the guest, while a silenced call stays silenced.
it.each([
  ['Atender', true],
  ['Silenciar aviso', false],
])('without a network, "%s" leaves a guest who comes back with it: %s', async (name, isBack) => {
  open(<WaiterCallOverlayHost />);
  const ringing = [ring('T1'), ring('4')];
  shift.demo.switches.setOffline(true);
  await readAndPress(name);
  expect(await screen.findByText('Mesa 4')).toBeVisible();

  shift.demo.switches.setOffline(false);
  // Taken before the catch-up, which is told what the device knew by then.
  const known = incomingCallsStore.knownIds();
  const waiting = ringing.map(({ callId }) => callId);
  act(() => incomingCallsStore.catchUp({ ringing, waiting, known }));
  expect(screen.queryByText('Mesa T1') !== null).toBe(isBack);
});

it('takes no call for attended that was lost while somebody changed the branch', async () => {
  open(<WaiterCallOverlayHost />);
  ring('T1');
  const path = 'table-service-calls/*/acknowledge';
  // The delay leaves time to change the branch before the request fails.
  shift.demo.switches.add({ path, lose: 'request', delayMs: 200 });
  shift.takeCalls();
  await readAndPress('Atender');
  // The request has to be on its way before the branch changes, or the test would not cover a loss
  // in between.
  await waitFor(() => expect(shift.takeCalls().join()).toContain('/acknowledge'));
  await act(() => changeBranch(BRANCHES.beach));
  await waitFor(() => expect(toasts).toMatchObject([{ color: 'danger' }]));
});

it('lists who waits and who is attended', async () => {
  ring('T1');
  // Only the server knows of this call, so the sheet has to fetch it, whereas T1 is in the
  // device's store as well.
  callWaiter(shift.demo, { table: '4' });
  open(<ActiveCallsSheet locationId={BRANCHES.center} onClose={() => {}} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Atender llamada de mesa 4' }));
  expect(await screen.findByText('1 por atender · 1 en atención')).toBeVisible();

  shift.demo.switches.add({ path: 'table-service-calls/*/resolve', answer: { status: 500 } });
  // Empties the record of requests, so that the GET found below must come from the failed attempt
  // to resolve.
  shift.takeCalls();
  press('Resolver llamada de mesa T1');
  await waitFor(() => expect(toasts).toHaveLength(1));
  await waitFor(() => expect(shift.takeCalls()).toContain('GET table-service-calls'));
  // The next look at the service shows whether the guest still waits.
  expect(incomingCallsStore.knownIds()).toEqual([]);
  press('Resolver llamada de mesa 4');
  expect(await screen.findByText('1 por atender · 0 en atención')).toBeVisible();

  // A failed refresh adds a message but keeps the list that was loaded before.
  shift.demo.switches.add({ path: 'table-service-calls', answer: { status: 400 } });
  press('Actualizar');
  expect(await screen.findByText('No se pudieron actualizar las llamadas.')).toBeVisible();
  expect(screen.getByText('Mesa T1')).toBeVisible();

  // Losing the permission hides even the calls that are already loaded.
  act(() => useCurrentUserStore.setState({ permissions: {} }));
  expect(screen.getByText('Sin permiso')).toBeVisible();
  expect(screen.queryByText('Mesa T1')).toBeNull();
});
