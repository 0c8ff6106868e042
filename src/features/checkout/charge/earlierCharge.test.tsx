/*
 * Checks that a payment cut off by a restart comes back with its method and its reference. A debit
 * charge is sent and lost, the cached queries are emptied, and a new sheet has to find everything
 * from what was kept.
 */
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { paymentMethodId } from '#demo/seed/catalog';
import { killOver, openCheckout, shift } from '#tests/checkoutShift';
import { PhoneFrame } from '#tests/PhoneFrame';
import { queryClient } from '@/core/cache/queryClient';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { CartChargeSheet } from './CartChargeSheet';

function Sheet() {
  const checkout = usePosCheckout();
  const nothing = () => undefined;
  return <CartChargeSheet checkout={checkout} onClose={nothing} onDone={nothing} />;
}

it('shows what was being paid with before a restart, also the number of a voucher', async () => {
  // The only one left that is in use by itself.
  const { paymentMethods } = shift.demo.state;
  // Changes the demo's own record, so it has to come before the checkout is opened and reads the
  // methods.
  Object.assign(paymentMethods.get(paymentMethodId('Efectivo')) ?? {}, { isActive: false });
  const checkout = await openCheckout('Débito');
  act(() => checkout.current.setDetails({ reference: 'V-778' }));
  await killOver(
    { method: 'POST', path: 'pos-orders/*/payments', lose: 'request' },
    checkout.current.checkout,
  );
  // After a restart, the methods come when they come.
  queryClient.clear();
  render(
    <PhoneFrame>
      <Sheet />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  // The field appears only after the methods are loaded, hence the wait. Nobody presses "Agregar
  // referencia": the field opens by itself because the reference is not empty at mount.
  await waitFor(() =>
    expect(screen.getByLabelText('Referencia del pago').props.value).toBe('V-778'),
  );
});
