/*
 * Tests the redeem sheet within a small checkout that keeps identifier and draft while the sheet
 * is closed. In its place stands a button with the current credit, such as "Canje 2000", which
 * tests read as the outcome and press to open the sheet again. The answers come from a demo
 * service, whose state and switches are changed to bring about failures, delays and other
 * spellings.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { customerId } from '#demo/seed/customers';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { Button } from '@/ui';
import { LoyaltyRedeemSheet } from './LoyaltyRedeemSheet';

jest.mock('@/platform/audio', () => ({ audio: { createPlayer: () => null } }));

const FIELD = 'Cliente (teléfono / email / RUT)';

const onClose = jest.fn();
let shift: Awaited<ReturnType<typeof startTestShift>>;
const cart = () => useActiveOrderStore.getState();

beforeEach(async () => {
  shift = await startTestShift();
  // The mock is shared by the whole file, and the last test counts its calls from the first.
  onClose.mockClear();
  cart().clearOrder();
  // Ties the sample member's account to customer c1, whom several tests put on the cart.
  const accounts = [...shift.demo.state.loyaltyAccounts.values()];
  for (const account of accounts) {
    if (account.identifier === SAMPLE_MEMBER) account.customerId = 'c1';
  }
});
afterEach(() => shift.end());

/** The field belongs to the checkout, which outlives the sheet. */
function Checkout({ maxCredit = 2000 }) {
  const checkout = usePosCheckout();
  const { loyaltyCredit } = checkout;
  const [isOpen, setOpen] = useState(true);
  if (!isOpen) return <Button title={`Canje ${loyaltyCredit}`} onPress={() => setOpen(true)} />;
  return (
    <LoyaltyRedeemSheet
      identifier={checkout.loyaltyIdentifier}
      onChangeIdentifier={checkout.setLoyaltyIdentifier}
      maxCredit={maxCredit}
      draft={checkout.loyaltyDraft}
      onChangeDraft={checkout.setLoyaltyDraft}
      onClose={(isAnswered) => {
        // Passes on whether the lookup was settled when the sheet closed; the last test checks it.
        onClose(isAnswered);
        setOpen(false);
      }}
    />
  );
}

const open = () =>
  render(
    <PhoneFrame>
      <Checkout />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

it("redeems points of the cart's customer, and forgets them with the customer", async () => {
  cart().setCustomer('c1', 'Ana');
  open();
  expect(await screen.findByText('350')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe(SAMPLE_MEMBER);
  const points = screen.getByLabelText('Puntos a canjear');
  // The dot groups thousands: this is 1000 points, and the account has 350.
  fireEvent.changeText(points, '1.000');
  expect(screen.getByText('Supera los puntos disponibles.')).toBeVisible();
  // 250 points are there, but at 10 pesos a point they come to $2.500, above the limit of 2000.
  fireEvent.changeText(points, '250');
  expect(screen.getByText('El crédito supera el total a pagar.')).toBeVisible();
  // 200 points make $2.000, exactly the limit, which is still allowed.
  fireEvent.changeText(points, '200');
  // A blank behind the same phone neither hides nor ends what was redeemed.
  for (const typed of [`${SAMPLE_MEMBER} `, SAMPLE_MEMBER]) {
    fireEvent.changeText(screen.getByLabelText(FIELD), typed);
    expect(screen.getByText('− $2.000')).toBeVisible();
  }

  const close = () => fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  close();
  // Whoever only looks again must not lose it, not even before the account is there.
  for (const isPatient of [false, true]) {
    fireEvent.press(await screen.findByRole('button', { name: 'Canje 2000' }));
    if (isPatient) expect(await screen.findByText('− $2.000')).toBeVisible();
    close();
  }
  // Points belong to an account, so another customer on the cart ends the redemption: the button
  // falls to 0.
  act(() => cart().setCustomer('c2', 'Beto'));
  fireEvent.press(await screen.findByRole('button', { name: 'Canje 0' }));
  expect(await screen.findByText('Beto no tiene teléfono ni email en su ficha')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe('');
});

it('says why a redemption is gone that a later discount made too large', async () => {
  cart().setCustomer('c1', 'Ana');
  const { rerender } = open();
  fireEvent.changeText(await screen.findByLabelText('Puntos a canjear'), '200');
  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  // The limit drops while the sheet is closed. The button still says 2000, as the draft is only
  // judged again once the sheet is open.
  rerender(
    <PhoneFrame>
      <Checkout maxCredit={1000} />
    </PhoneFrame>,
  );
  fireEvent.press(screen.getByRole('button', { name: 'Canje 2000' }));
  expect(await screen.findByText('El crédito supera el total a pagar.')).toBeVisible();
  expect(screen.getByText('− $0')).toBeVisible();
});

it('opens an account under what the customer has left as contact, spelled so that it is found again', async () => {
  // The customer is picked by email, yet the field gets the phone, with country code and without
  // blanks. Nobody presses "Buscar": the contact is looked up on opening.
  cart().setCustomer(customerId('diego.carrasco@correo.test'), 'Diego');
  open();
  expect(await screen.findByText('Diego todavía no tiene cuenta')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe('+56981234502');
});

it('finds the points that a customer has gathered under the same phone, written in another way', async () => {
  const id = customerId('diego.carrasco@correo.test');
  // The sample member's phone without country code and with blanks. If the customer were missing,
  // the change would go nowhere and the 350 points would not appear.
  Object.assign(shift.demo.state.customers.get(id) ?? {}, { phone: '9 8765 4321' });
  cart().setCustomer(id, 'Diego');
  open();
  expect(await screen.findByText('350')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe(SAMPLE_MEMBER);
});

it('takes a redemption back whose program was switched off meanwhile', async () => {
  cart().setCustomer('c1', 'Ana');
  open();
  fireEvent.changeText(await screen.findByLabelText('Puntos a canjear'), '200');
  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  for (const program of shift.demo.state.loyaltyPrograms.values()) program.isActive = false;
  // The sheet is closed, so its queries may have no observer; by default an invalidation refetches
  // only those in use, hence 'all'.
  await act(() => queryClient.invalidateQueries({ refetchType: 'all' }));
  fireEvent.press(screen.getByRole('button', { name: 'Canje 2000' }));
  expect(await screen.findByText(/No hay un programa/)).toBeVisible();
  // Closing the sheet after it has found no program is what takes the credit back.
  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  expect(await screen.findByRole('button', { name: 'Canje 0' })).toBeVisible();
});

it('takes a redemption back whose account nobody can read', async () => {
  cart().setCustomer('c1', 'Ana');
  open();
  fireEvent.changeText(await screen.findByLabelText('Puntos a canjear'), '200');
  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  // Enough failures to outlast any automatic retries, so that the account stays unreadable.
  shift.demo.switches.add({ path: 'loyalty/accounts/**', times: 99, answer: { status: 500 } });
  fireEvent.press(screen.getByRole('button', { name: 'Canje 2000' }));
  // Without an account there are no points to edit, so the sheet offers this button to remove the
  // credit.
  fireEvent.press(await screen.findByRole('button', { name: 'Quitar canje de $2.000' }));
  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  expect(await screen.findByRole('button', { name: 'Canje 0' })).toBeVisible();
});

it('shows a late answer only on the identifier that it was asked for', async () => {
  open();
  const field = await screen.findByLabelText(FIELD);
  // The delay leaves time to change the field while the first question is still on its way.
  shift.demo.switches.add({ path: 'loyalty/accounts/balance', delayMs: 100 });
  fireEvent.changeText(field, SAMPLE_MEMBER);
  fireEvent.press(screen.getByRole('button', { name: 'Buscar' }));
  fireEvent.changeText(field, '+56911111111');
  const isLooking = () => screen.queryByRole('button', { name: 'Buscar', busy: true }) !== null;
  expect(isLooking()).toBe(true);
  await waitFor(() => expect(isLooking()).toBe(false));
  // The answer has come, but for the identifier typed before, so its points must not appear under
  // the new one.
  expect(screen.queryByText('350')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Buscar' }));
  expect(await screen.findByText('Todavía no hay una cuenta con ese dato')).toBeVisible();
});

it('leaves whoever pays next alone, however late its answer comes', async () => {
  const path = 'loyalty/accounts/balance';
  shift.demo.switches.add({ path, delayMs: 200 });
  // A found account writes its own spelling into the field, as the next test shows. After the
  // sheet is gone, that would land on another customer.
  const onChangeIdentifier = jest.fn();
  const { unmount } = render(
    <PhoneFrame>
      <LoyaltyRedeemSheet
        identifier="9 8765 4321"
        onChangeIdentifier={onChangeIdentifier}
        maxCredit={2000}
        draft={EMPTY_LOYALTY_DRAFT}
        onChangeDraft={jest.fn()}
        onClose={jest.fn()}
      />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  fireEvent.press(await screen.findByRole('button', { name: 'Buscar' }));
  unmount();
  const asked = () => shift.demo.switches.received.find((call) => call.path === path);
  // First the service must have answered, then the pause below gives the answer time to do its
  // harm; without both, the last check would pass too early.
  await waitFor(() => expect(asked()).toMatchObject({ status: 200 }));
  await act(() => new Promise((later) => setTimeout(later, 300)));
  expect(onChangeIdentifier).not.toHaveBeenCalled();
});

it('finds a customer who says their phone in another way, and opens no second account', async () => {
  open();
  const field = await screen.findByLabelText(FIELD);
  fireEvent.changeText(field, '9 8765 4321');
  fireEvent.press(screen.getByRole('button', { name: 'Buscar' }));
  expect(await screen.findByText('350')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe(SAMPLE_MEMBER);

  // Nobody has to look an account up for its customer to gather, however it was opened.
  const accounts = [...shift.demo.state.loyaltyAccounts.values()];
  // Borrows another account, known by its 1280 points, and gives it each spelling in turn: once
  // the account has the dots and once the typed text does.
  const account = accounts.find(({ points }) => points === 1280);
  for (const [typed, opened] of [
    ['12345678-5', '12.345.678-5'],
    ['12.345.678-5', '12345678-5'],
  ] as const) {
    if (account) account.identifier = opened;
    fireEvent.changeText(screen.getByLabelText(FIELD), typed);
    // Closed right after typing, without "Buscar": the lookup is left to the next opening, which
    // also replaces the typed text with the account's spelling.
    fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
    fireEvent.press(await screen.findByRole('button', { name: 'Canje 0' }));
    expect(await screen.findByText('1.280')).toBeVisible();
    expect(screen.getByLabelText(FIELD).props.value).toBe(opened);
  }
  // Only what is still to be looked up keeps the payment waiting.
  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  // The first closing came before the typed identifier was looked up, the last one after its
  // account was shown.
  expect(onClose).toHaveBeenNthCalledWith(1, false);
  expect(onClose).toHaveBeenLastCalledWith(true);
});
