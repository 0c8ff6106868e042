/*
 * Runs the open price dialog in a test shift with permissions enforced, to check when a PIN is
 * asked for and what the cart keeps of the approval. Each test opens the dialog through one helper
 * and then types and presses by visible label. The approval token is read straight from the store
 * of the active order, which outlives a dialog: it carries over within a test and is cleared
 * before the next.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import type { Product } from '@/domain/catalog/products/types';
import { wishesOf } from '@/domain/orders/dishWishes';
import { fetchApprovers } from '@/domain/sales/approvals/approvalQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { OpenPriceDialog } from './OpenPriceDialog';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift('caja@boldo.test');
  setPermissionEnforcement(true);
  useActiveOrderStore.getState().clearOrder();
});
// Enforcement is switched for the whole module, so it has to be turned off again here.
afterEach(async () => {
  setPermissionEnforcement(false);
  await shift.end();
});

/**
 * Without an amount the field starts empty, as for a new line. With one it starts filled, but the
 * editing flag stays off, so the button still says "Agregar".
 */
function open(initialAmount?: number) {
  const onConfirm = jest.fn();
  const { unmount } = render(
    <PhoneFrame>
      <OpenPriceDialog
        product={{ name: 'Varios' } as Product}
        initialAmount={initialAmount}
        onConfirm={onConfirm}
        onClose={() => undefined}
      />
    </PhoneFrame>,
    shift,
  );
  return { onConfirm, unmount };
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const type = (amount: string) => fireEvent.changeText(screen.getByLabelText('Monto (CLP)'), amount);
const token = () => useActiveOrderStore.getState().overridePriceApprovalToken;

/**
 * Returns while the PIN is still being checked, so the caller has to wait for the outcome.
 */
async function approve() {
  press('Autorizar y agregar');
  await screen.findByRole('button', { name: '2' });
  expect(screen.getByText(/^Varios a \$[1-9]/)).toBeVisible();
  for (const digit of '2468') press(digit);
  press('Autorizar');
}

it('asks for one approval a cart, and again for less than was approved', async () => {
  const first = open();
  // A hundred million reads as no amount, which disables the button.
  type('100.000.000');
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeDisabled();
  type('4500');
  await approve();
  await waitFor(() => expect(first.onConfirm).toHaveBeenCalledWith(4500, wishesOf()));
  first.unmount();

  // The first approval is still in the cart, so 300 passes without a PIN.
  const second = open();
  type('300');
  press('Agregar');
  expect(second.onConfirm).toHaveBeenCalledWith(300, wishesOf());
  second.unmount();

  const edited = open(4500);
  type('5000');
  expect(screen.getByRole('button', { name: 'Agregar' })).toBeEnabled();
  type('500');
  // Read before the PIN, to show that the second approval brings a new token.
  const earlier = token();
  await approve();
  await waitFor(() => expect(edited.onConfirm).toHaveBeenCalledWith(500, wishesOf()));
  expect(token()).not.toBe(earlier);
});

it('forgets the approval when it was closed while the PIN was checked', async () => {
  const { onConfirm, unmount } = open();
  type('4500');
  await approve();
  unmount();
  const { received } = shift.demo.switches;
  // A POST answered with 200 means that the PIN was accepted, so the checks below don't pass just
  // because it was refused.
  await waitFor(() => expect(received.at(-1)).toMatchObject({ method: 'POST', status: 200 }));
  // By its answer, the one before has been heard, too.
  await act(() => fetchApprovers('POS_OVERRIDE_PRICE'));
  expect(token()).toBeNull();
  expect(onConfirm).not.toHaveBeenCalled();
});
