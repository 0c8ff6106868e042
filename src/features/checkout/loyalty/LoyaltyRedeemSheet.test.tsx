import '@/core/session/writeBehindStorage';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { startTestShift } from '#tests/startTestShift';
import { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import { Button, OverlayHost } from '@/ui';
import { SAMPLE_MEMBER } from '../../../../demo/seed/loyalty';
import { LoyaltyRedeemSheet } from './LoyaltyRedeemSheet';
import { EMPTY_LOYALTY_DRAFT } from './loyaltyDraft';
import { useLoyaltyAutoIdentifier } from './useLoyaltyAutoIdentifier';

const FIELD = 'Cliente (teléfono / email / RUT)';

let shift: Awaited<ReturnType<typeof startTestShift>>;
const onChangeDraft = jest.fn();
const cart = () => useActiveOrderStore.getState();

beforeEach(async () => {
  shift = await startTestShift();
  cart().clearOrder();
  const accounts = [...shift.demo.state.loyaltyAccounts.values()];
  for (const account of accounts) {
    if (account.identifier === SAMPLE_MEMBER) account.customerId = 'c1';
  }
});
afterEach(() => shift.end());

/** The field belongs to the checkout, which outlives the sheet. */
function Checkout() {
  const [identifier, setIdentifier] = useState('');
  const [isOpen, setOpen] = useState(true);
  useLoyaltyAutoIdentifier(identifier, setIdentifier);
  if (!isOpen) return <Button title="Abrir" onPress={() => setOpen(true)} />;
  return (
    <LoyaltyRedeemSheet
      identifier={identifier}
      onChangeIdentifier={setIdentifier}
      maxCredit={2000}
      onChangeDraft={onChangeDraft}
      onClose={() => setOpen(false)}
    />
  );
}

const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};

const open = () =>
  render(
    <SafeAreaProvider initialMetrics={METRICS}>
      <OverlayHost>
        <Checkout />
      </OverlayHost>
    </SafeAreaProvider>,
    { wrapper: shift.wrapper },
  );

it("redeems points of the cart's customer, and forgets them with the customer", async () => {
  cart().setCustomer('c1', 'Ana');
  open();
  expect(await screen.findByText('350')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe(SAMPLE_MEMBER);
  const points = screen.getByLabelText('Puntos a canjear');
  fireEvent.changeText(points, '250');
  expect(screen.getByText('El crédito supera el total a pagar.')).toBeVisible();
  fireEvent.changeText(points, '200');
  expect(screen.getByText('− $2.000')).toBeVisible();
  expect(onChangeDraft).toHaveBeenLastCalledWith({
    intent: { kind: 'POINTS', points: 200 },
    credit: 2000,
  });

  fireEvent.press(screen.getByRole('button', { name: 'Listo' }));
  act(() => cart().setCustomer('c2', 'Beto'));
  fireEvent.press(await screen.findByRole('button', { name: 'Abrir' }));
  expect(await screen.findByText('Beto no tiene teléfono ni email en su ficha')).toBeVisible();
  expect(screen.getByLabelText(FIELD).props.value).toBe('');
  expect(onChangeDraft).toHaveBeenLastCalledWith(EMPTY_LOYALTY_DRAFT);
});

it('shows a late answer only on the identifier that it was asked for', async () => {
  open();
  const field = await screen.findByLabelText(FIELD);
  shift.demo.switches.add({ path: 'loyalty/accounts/balance', delayMs: 100 });
  fireEvent.changeText(field, SAMPLE_MEMBER);
  fireEvent.press(screen.getByRole('button', { name: 'Buscar' }));
  fireEvent.changeText(field, '+56911111111');
  await act(() => new Promise((later) => setTimeout(later, 250)));
  expect(screen.queryByText('350')).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Buscar' }));
  expect(await screen.findByText('Todavía no hay una cuenta con ese dato')).toBeVisible();
});
