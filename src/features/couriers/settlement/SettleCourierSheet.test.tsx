/*
 * Renders the settlement sheet against the demo service and checks two cases: cash noted at a
 * till's closing that the account lacks, and a connection that drops before the money is received.
 * Each test starts its own shift, renders inside that shift's wrapper and ends it last. The first
 * walks one closed till through three states, rendering the sheet again for each.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { bookCashMovement } from '#demo/flows/cashMovements';
import { courierId } from '#demo/seed/couriers';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { toDecimal } from '@/core/money/money';
import type { PosSession } from '@/domain/open-till/types';
import { noteOfCourierCash } from '@/domain/till/courierCashNote';
import { entryReason } from './cashOrigins';
import { SettleCourierSheet } from './SettleCourierSheet';

it('tells whoever opens an account of cash that a till was closed with, and the courier doesn’t have', async () => {
  const shift = await startTestShift();
  const { tills } = shift.demo.state;
  const till = tills.get(SAMPLE_TILL);
  if (!till) throw new Error('No till is open.');
  const name = 'Rosa Inostroza';
  // Copied while the original is still open, since Object.assign below closes that one in place.
  // The copy is the till that receives money later.
  const next = { ...till, id: 'next' };
  tills.set(next.id, next);
  const closedAt = new Date().toISOString();
  // The note says that 16.800 stayed with the courier. The last argument is the only thing that
  // changes when the note is written again further down.
  const closingNotes = noteOfCourierCash(toDecimal(50_000), [{ name, kept: '16800' }], false);
  Object.assign(till, { status: 'CLOSED', closedAt, closingNotes });
  const sheet = (
    <shift.wrapper>
      <PhoneFrame>
        <SettleCourierSheet courierId={courierId(name)} courierName={name} onClose={() => {}} />
      </PhoneFrame>
    </shift.wrapper>
  );
  // Nothing has been entered in another till yet, so the whole 16.800 is expected in the message.
  const first = render(sheet);
  expect(await screen.findByText(/^\$16\.800 no figuran en esta cuenta/)).toBeVisible();
  first.unmount();
  // She brought a part of it to the next till.
  const reason = entryReason(till as unknown as PosSession, name);
  // The reason is built by entryReason from the closed till, the same words by which such an entry
  // is recognised. Of 16.800, 16.000 is now entered, which leaves the 800 expected next.
  bookCashMovement(shift.demo, next, { type: 'CASH_IN', amount: '16000.00', reason });
  // The query cache is shared and outlives the rendered sheet; left filled, it could serve the
  // earlier figures to the next render.
  queryClient.clear();
  render(sheet);
  await screen.findByText(/^\$800 no figuran en esta cuenta/);
  // The account was seen at that closing, and has been settled since.
  till.closingNotes = noteOfCourierCash(toDecimal(50_000), [{ name, kept: '16800' }], true);
  screen.unmount();
  queryClient.clear();
  render(sheet);
  await screen.findByText(/^\$800 no entraron a ninguna caja/);
  await shift.end();
});

it('sends nothing over a dead line, after which people would wait with the money', async () => {
  const shift = await startTestShift();
  // The failure is written there, too.
  jest.spyOn(console, 'error').mockReturnValue();
  const name = 'Pedro Catalán';
  render(
    <shift.wrapper>
      <PhoneFrame>
        <SettleCourierSheet courierId={courierId(name)} courierName={name} onClose={() => {}} />
      </PhoneFrame>
    </shift.wrapper>,
  );
  const receive = await screen.findByRole('button', { name: 'Recibir $13.500' });
  // The button is there before it can be pressed: it stays disabled until the till has been read.
  await waitFor(() => expect(receive).toBeEnabled());
  // Switched on only now, because the account and the till must load first for the button to
  // appear and become enabled.
  shift.demo.switches.add({ path: '**', times: 99, lose: 'request' });
  fireEvent.press(receive);
  expect(await screen.findByText('Sin conexión')).toBeVisible();
  expect(receive).toBeVisible();
  // The message alone wouldn't prove that nothing went out, so the recorded calls are searched for
  // a POST as well.
  expect(shift.takeCalls().filter((call) => call.startsWith('POST'))).toEqual([]);
  await shift.end();
});
