/*
 * Takes a discount through the sheet and a manager's PIN as a cashier would, then looks at the
 * request that the demo service received.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { restartCheckoutShift, shift } from '#tests/checkoutShift';
import { PhoneFrame } from '#tests/PhoneFrame';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { DiscountSheet } from './DiscountSheet';

it('a manager approves what a discount takes off the cart, and no more', async () => {
  await restartCheckoutShift('caja@boldo.test');
  setPermissionEnforcement(true);
  const onClose = jest.fn();
  render(
    <PhoneFrame>
      <DiscountSheet onClose={onClose} />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  fireEvent.changeText(await screen.findByLabelText('Monto (CLP)'), '20.000');
  fireEvent.changeText(screen.getByLabelText(/^Motivo/), 'Llegó frío');
  fireEvent.press(screen.getByRole('button', { name: 'Autorizar y aplicar' }));
  fireEvent.press(await screen.findByRole('button', { name: 'Autoriza Daniela Cárcamo' }));
  // The PIN panel has a button for each digit, so the PIN is pressed and not typed as text.
  for (const digit of '8642') fireEvent.press(screen.getByRole('button', { name: digit }));
  fireEvent.press(screen.getByRole('button', { name: 'Autorizar' }));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  const approval = shift.demo.switches.received.find(({ path }) => path === 'pos/approve-action');
  // 20.000 was typed, yet approval is asked for 15.800: the manager agrees to what really comes
  // off. Without any request, `approval` is undefined and this fails too.
  expect(approval?.body).toMatchObject({ context: { mode: 'FIXED', value: 15_800 } });
});
