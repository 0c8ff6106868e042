/*
 * Runs the movement sheet against the demo service, signed in as a cashier with permissions
 * enforced. The tests fill in the fields as a user would, then compare what the screen says with
 * what the service received or booked. They cover repeated entries, a cancelled PIN, cash out
 * above the expected amount, retries after a lost answer, and recovery when the approvers can't be
 * read at first.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { formatCLP } from '@/core/money/money';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { PosSession, SessionExpectedCash } from '@/domain/open-till/types';
import { CashMovementListSheet } from './CashMovementListSheet';

// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
// Enforcement is a global setting, so it is switched on for each test and off again afterwards;
// otherwise it would carry over into whatever runs next.
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  setPermissionEnforcement(true);
});
afterEach(async () => {
  setPermissionEnforcement(false);
  await shift.end();
});

/**
 * The cast is enough as long as the sheet needs only the id of the session.
 */
const open = () =>
  render(
    <PhoneFrame>
      <CashMovementListSheet
        session={{ id: SAMPLE_TILL } as PosSession}
        onClose={() => undefined}
      />
    </PhoneFrame>,
    shift,
  );
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const type = (name: string) => screen.getByRole('radio', { name });
/**
 * Looked up afresh at each call, because the field goes away while the PIN panel is shown and is a
 * new element afterwards.
 */
const amount = () => screen.getByLabelText('Monto (CLP)');

it('stays open for the next movement, and lists what the till has', async () => {
  open();
  fireEvent.changeText(amount(), '20.000');
  fireEvent.changeText(screen.getByLabelText('Motivo (opcional)'), '  ');
  press('Registrar');
  expect(await screen.findByText('Movimiento registrado.')).toBeVisible();
  expect(await screen.findByText('+$20.000')).toBeVisible();
  // The cleared field shows that the sheet is ready for another movement.
  expect(amount()).toHaveProp('value', '');
  // The dot typed in "20.000" separates thousands, so 20000 is sent, as a number. A reason made of
  // spaces is left out of the body altogether.
  const [sent] = shift.demo.switches.received.filter(({ method }) => method === 'POST');
  expect(sent?.body).toEqual({ type: 'CASH_IN', amount: 20_000 });
});

it('lets who only takes cash out begin there, and keeps what they typed when nobody approves', async () => {
  // Takes POS_CASH_IN out of the cashier's permissions and keeps the rest.
  const { POS_CASH_IN, ...permissions } = useCurrentUserStore.getState().permissions;
  useCurrentUserStore.setState({ permissions });
  open();
  expect(type('Ingreso')).toBeDisabled();
  fireEvent.changeText(amount(), '5000');
  // The sheet starts on cash in even if that isn't allowed, so the button stays disabled despite a
  // valid amount until another type is picked.
  expect(screen.getByRole('button', { name: 'Registrar' })).toBeDisabled();
  // Cash out has to be enabled before it is pressed, as a press on a disabled option does nothing.
  await screen.findByRole('radio', { name: 'Egreso', disabled: false });
  fireEvent.press(type('Egreso'));
  fireEvent.changeText(screen.getByLabelText('Motivo (opcional)'), 'Propinas del viernes');
  press('Registrar');
  const cancel = await screen.findByRole('button', { name: 'Cancelar' });
  expect(screen.getByText('Egreso de $5.000: Propinas del viernes')).toBeVisible();
  fireEvent.press(cancel);
  // Cancelling brings the fields back with their contents, and nothing has been booked.
  expect(amount()).toHaveProp('value', '5.000');
  expect(shift.demo.state.cashMovements.size).toBe(0);
});

describe('more than there should be in the drawer', () => {
  const QUESTION = '¿Sacar más de lo que hay en la caja?';
  const isAsked = () => screen.queryByText(QUESTION) !== null;
  // The booked amounts as numbers, in the order in which they were booked, read from the demo's
  // state rather than from the screen.
  const taken = () => [...shift.demo.state.cashMovements.values()].map(({ amount }) => +amount);

  function takeOut(sum: number) {
    fireEvent.press(type('Egreso'));
    fireEvent.changeText(amount(), `${sum}`);
    press('Registrar');
  }

  // Hands the shift over to another account before opening the sheet, and returns the cash the
  // service expects in the till. The tests build their sums on that figure instead of a fixed one.
  async function openFull() {
    await shift.handOver('duena@boldo.test');
    open();
    const answer = apiClient.get(`pos-sessions/${SAMPLE_TILL}/expected-cash`);
    return Number((await answer.json<SessionExpectedCash>()).expectedCash);
  }

  it('leaves it only if somebody says so', async () => {
    const cash = await openFull();
    // One peso above what is expected is the smallest sum that must raise the question.
    takeOut(cash + 1);
    await waitFor(() => expect(isAsked()).toBe(true));
    const sums = `Son ${formatCLP(cash + 1)}, y el efectivo esperado es ${formatCLP(cash)}.`;
    expect(screen.getByText(sums, { exact: false })).toBeOnTheScreen();
    press('Volver');
    await waitFor(() => expect(isAsked()).toBe(false));
    // The field shows the amount without the currency sign, so the first character is cut off:
    // "$5.001" becomes "5.001".
    expect(amount()).toHaveProp('value', formatCLP(cash + 1).slice(1));
    expect(taken()).toEqual([]);
    press('Registrar');
    await waitFor(() => expect(isAsked()).toBe(true));
    press(`Sacar ${formatCLP(cash + 1)}`);
    expect(await screen.findByText('Movimiento registrado.')).toBeVisible();
    // The next one is another one.
    takeOut(cash + 1);
    // A yes holds for one movement only. The same sum is asked about again, and until that is
    // answered just the first one is booked.
    await waitFor(() => expect(isAsked()).toBe(true));
    expect(taken()).toEqual([cash + 1]);
  });

  it('is not what somebody tries again who had no answer', async () => {
    const cash = await openFull();
    const { switches } = shift.demo;
    // The service books the movement but its answer gets lost, so the app can't tell whether it
    // worked.
    switches.add({ method: 'POST', path: '**/cash-movements', times: 9, lose: 'answer' });
    // From the moment something is booked, further calls to this path fail with 500, so the app
    // can't find out from the list either.
    const when = () => taken().length > 0;
    switches.add({ path: '**/cash-movements', times: 99, answer: { status: 500 }, when });
    takeOut(cash);
    await waitFor(() => expect(taken()).toEqual([cash]));
    // The first attempt has to be over before the switches are cleared, or it could still succeed
    // by itself and there would be nothing to retry.
    await screen.findByRole('button', { name: 'Registrar', busy: false, disabled: false });
    switches.clear();
    press('Registrar');
    expect(await screen.findByText('Movimiento registrado.')).toBeVisible();
    // The second press counts as the same movement: it is confirmed without a question, and the
    // cash has left the till only once.
    expect(taken()).toEqual([cash]);
  });

  it.each([
    ['is counted blind', () => shift.setBranch({ cashCloseMode: 'BLIND' })],
    [
      'cannot be read',
      () =>
        shift.demo.switches.add({ path: '**/expected-cash', times: 9, answer: { status: 500 } }),
    ],
  ])('is unknown where that %s', async (_what, prepare) => {
    // This reads the expected cash itself, so it has to run before prepare makes that figure
    // unavailable.
    const cash = await openFull();
    prepare();
    // The sum is above the expected cash, yet it goes through unasked because there is no figure
    // to compare it with.
    takeOut(cash + 1);
    expect(await screen.findByText('Movimiento registrado.')).toBeVisible();
  });
});

it('lets a cashier take cash out again once the service has stopped stumbling', async () => {
  // Keeps the real function for the mock to call; looked up inside the mock, it would be the mock
  // itself and recurse without end.
  const { setInterval } = globalThis;
  // Intervals run fifty times faster, so one of 5000 ms fires after 100 ms and the test needn't
  // sit out the real wait.
  jest
    .spyOn(globalThis, 'setInterval')
    .mockImplementation((look, delayMs = 0) => setInterval(look, delayMs / 50));
  shift.demo.switches.add({ path: 'pos/approvers', answer: { status: 500 } });
  open();
  expect(await screen.findByRole('radio', { name: 'Egreso', disabled: false })).toBeVisible();
});
