/*
 * Follows a write that needs a manager's approval from the cashier's button to the changed order,
 * against the demo backend that `startTestShift` sets up. Most cases go through `VoidScreen`,
 * where `useApprovalFlow` holds the refused write and `usePinStep` turns its state into the panel.
 * Two cases call the hooks directly, because they depend on the exact moment of a cancel or of a
 * late answer. Expectations look at the screen and also at the backend's own state and its log of
 * received calls, which shows what was sent and how often.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { memberId } from '#demo/seed/people';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { Button } from '@/ui';
import { ApprovalPinPanel } from './ApprovalPinPanel';
import { useApprovalFlow } from './useApprovalFlow';
import { usePinApproval } from './usePinApproval';
import { usePinStep } from './usePinStep';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Picked anew for each test from the orders in preparation; it is empty if there is none.
 */
let orderId: string;

beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  const orders = [...shift.demo.state.orders.values()];
  orderId = orders.find(({ status }) => status === 'PREPARING')?.id ?? '';
});
afterEach(() => shift.end());

/** A cashier's screen with one thing that only managers may do. */
function VoidScreen() {
  const flow = useApprovalFlow({
    action: 'POS_VOID_ORDER',
    // The headers have to be passed on: the first call has none and is refused, the second carries
    // the approval token.
    mutationFn: (reason: string, headers?: Record<string, string>) =>
      apiClient.post(`pos-orders/${orderId}/void`, { json: { reason }, headers }).json(),
    // The variables are a bare string here, so the context is built to match the `reason` in the
    // body of the write.
    buildContext: (reason) => ({ reason }),
  });
  const pinStep = usePinStep(flow);
  // The panel takes the place of the button only while a PIN is wanted or checked. During the
  // approved write the state is `pending`, and the button is back.
  if (pinStep.isAsking) return <ApprovalPinPanel action="POS_VOID_ORDER" {...pinStep.panel} />;
  return <Button title={`Anular (${flow.state})`} onPress={() => void flow.run('Error')} />;
}

const open = () => render(<VoidScreen />, { wrapper: shift.wrapper });
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * One key press per digit, so the keypad has to be on screen already.
 */
const type = (pin: string) => [...pin].forEach(press);
const statusOfOrder = () => shift.demo.state.orders.get(orderId)?.status;
const callsTo = (end: string) =>
  shift.demo.switches.received.filter(({ path }) => path.endsWith(end));

/**
 * Starts from an idle flow and ends on the keypad of the first manager; the list of people loads
 * in between, hence the wait.
 */
async function askForApproval() {
  press('Anular (idle)');
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
}

it('is done once a manager has typed the right PIN, after a wrong one that counts once', async () => {
  open();
  await askForApproval();
  expect(screen.getByText(/Autoriza: Daniela Cárcamo\.$/)).toBeVisible();
  // Three digits are one short of the minimum of 4, so the confirm button stays disabled until the
  // next one.
  type('999');
  expect(screen.getByRole('button', { name: 'Autorizar' })).toBeDisabled();
  type('9');
  press('Autorizar');
  expect(await screen.findByText(/^PIN inválido o sin autorización/)).toBeVisible();
  expect(callsTo('pos/approve-action')).toHaveLength(1);
  // A refused PIN must not be taken for an expired session, which would refresh it and could send
  // the PIN again.
  expect(callsTo('auth/refresh')).toHaveLength(0);
  expect(shift.demo.state.pinAttempts.get(memberId('encargada@boldo.test'))?.failed).toBe(1);

  // The single digit counted here shows that the refused PIN was emptied from the keypad.
  type('8');
  expect(screen.getByLabelText('1 dígitos escritos')).toBeVisible();
  press('Elegir a otra persona');
  expect(screen.queryByText(/^PIN inválido/)).toBeNull();
  press('Autoriza Camila Rojas');
  type('2468');
  press('Autorizar');
  expect(await screen.findByText('Anular (done)')).toBeVisible();
  expect(statusOfOrder()).toBe('VOIDED');
  expect(callsTo('pos/approve-action').map(({ body }) => body)).toEqual([
    expect.objectContaining({ pin: '9999' }),
    {
      action: 'POS_VOID_ORDER',
      pin: '2468',
      approverUserId: memberId('duena@boldo.test'),
      context: { reason: 'Error' },
    },
  ]);
  // The wrong PIN never led to a second write: 403 is the first try without approval, 200 the one
  // with the token.
  expect(callsTo('/void').map(({ status }) => status)).toEqual([403, 200]);
  // The approval is used up by the write it was given for.
  expect(shift.demo.state.approvals.size).toBe(0);
});

it('goes on once it is known who can approve, though the first look for them failed', async () => {
  open();
  shift.demo.switches.add({ method: 'GET', path: '**', answer: { status: 404 } });
  press('Anular (idle)');
  await screen.findByText(/^No pudimos ver quién puede autorizar esto/);
  press('Reintentar');
  expect(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' })).toBeVisible();
});

it('is left undone when nobody approves it', async () => {
  open();
  await askForApproval();
  press('Cancelar');
  expect(screen.getByText('Anular (idle)')).toBeVisible();
  // This one call is the first try, whose refusal opened the panel.
  expect(callsTo('/void')).toHaveLength(1);
  expect(statusOfOrder()).toBe('PREPARING');
});

it('is left undone when the screen closes while the PIN is being checked', async () => {
  const { unmount } = open();
  await askForApproval();
  type('8642');
  press('Autorizar');
  unmount();
  // Waits until the backend has granted the approval, then a little longer, so that a write
  // wrongly following the unmount would have time to show up.
  await waitFor(() => expect(shift.demo.state.approvals.size).toBe(1));
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(callsTo('/void')).toHaveLength(1);
  expect(statusOfOrder()).toBe('PREPARING');
});

it('asks nobody once it is cancelled, but says so when it was done all the same', async () => {
  let finish = () => {};
  const write = jest
    .fn<Promise<void>, [string, Record<string, string>?]>()
    .mockRejectedValue({ status: 403, code: 'APPROVAL_REQUIRED' });
  const { result } = renderHook(() =>
    useApprovalFlow({ action: 'POS_VOID_ORDER', mutationFn: write }),
  );
  await act(() => {
    // The cancel falls between sending the write and handling its refusal. The flow sees that its
    // turn is over and does not go on to ask for a PIN.
    const refused = result.current.run('Error');
    result.current.cancel();
    return refused;
  });
  expect(result.current.state).toBe('idle');

  await act(() => result.current.run('Error'));
  // From here on the write hangs until `finish` is called, so the cancel comes while the approved
  // write is under way.
  write.mockReturnValue(new Promise((resolve) => (finish = resolve)));
  const approved = result.current.submitPin('8642');
  // Two refused tries and the approved one.
  await waitFor(() => expect(write).toHaveBeenCalledTimes(3));
  act(() => result.current.cancel());
  finish();
  await act(() => approved);
  // A write that went through is reported as done even after a cancel, since cancelling cannot
  // take it back.
  expect(result.current.state).toBe('done');
});

it('approves what is asked now, and not what somebody left while the service was slow', async () => {
  const approved: string[] = [];
  const { result } = renderHook(() => usePinApproval('POS_APPLY_LARGE_DISCOUNT'));
  const ask = (name: string) =>
    act(() => result.current.ask({ context: {}, onApproved: () => approved.push(name) }));
  const submit = () => act(() => void result.current.panel.onSubmit('8642'));
  // The delay leaves time to cancel and to ask anew before the first answer arrives.
  shift.demo.switches.add({ path: 'pos/approve-action', delayMs: 300 });
  ask('left');
  submit();
  // A second tap during the check is ignored, which the count of two calls at the end confirms:
  // one for each question.
  submit();
  act(() => result.current.panel.onCancel());
  ask('wanted');
  expect(result.current.panel.isVerifying).toBe(false);
  // The approval for the abandoned question has reached the backend, yet the panel still asks,
  // because the answer belongs to a question that is no longer the current one.
  await waitFor(() => expect(shift.demo.state.approvals.size).toBe(1));
  expect(result.current.isAsking).toBe(true);
  submit();
  await waitFor(() => expect(result.current.isAsking).toBe(false));
  expect(approved).toEqual(['wanted']);
  expect(callsTo('pos/approve-action')).toHaveLength(2);
});

it('goes straight to the only person who can approve, and says when there is nobody', async () => {
  const { members } = shift.demo.state;
  // Without a PIN, a member is no longer among those who can approve.
  const forget = (email: string) =>
    Object.assign(members.get(memberId(email)) ?? {}, { pin: null });
  forget('encargada@boldo.test');
  const { unmount } = open();
  press('Anular (idle)');
  expect(await screen.findByText(/Autoriza: Camila Rojas\.$/)).toBeVisible();
  expect(screen.queryByText('Elegir a otra persona')).toBeNull();
  unmount();

  forget('duena@boldo.test');
  open();
  press('Anular (idle)');
  expect(await screen.findByText('Nadie puede autorizar esto')).toBeVisible();
  press('Cerrar');
  expect(screen.getByText('Anular (idle)')).toBeVisible();
});
