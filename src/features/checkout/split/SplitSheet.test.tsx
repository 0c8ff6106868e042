/*
 * Drives the split payment sheet through what is rendered and checks when a press may charge and
 * what the cashier is told. Sheet mounts the bare form with a mocked confirm, so presses can be
 * counted, while CartSheet runs the whole payment flow on the same checkout hook. A new total
 * arrives by rendering again with another prop, a new surcharge through the query cache. Both ways
 * the sheet stays mounted, so what was typed before meets the changed sum.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { shift } from '#tests/checkoutShift';
import { PhoneFrame } from '#tests/PhoneFrame';
import { queryClient } from '@/core/cache/queryClient';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { branchMethodsQuery } from '@/domain/sales/payments/methods/branchMethodQueries';
import { isSplitOffered } from './SplitButton';
import { SplitPaymentSheet } from './SplitPaymentSheet';
import { SplitSheet } from './SplitSheet';
import { useSplitEntry } from './useSplitEntry';

const confirm = jest.fn(async () => true);
/**
 * A cart of which nothing has been sent: there are no parts to take up again, and changes to them
 * are dropped.
 */
const NOT_BEGUN = { begun: null, changeBegun: () => undefined };

/**
 * The form comes from the real entry hook and just confirm is put in from here, so totals and
 * button are worked out as in use while nothing is sent.
 */
function Sheet({ total }: { total: number }) {
  const checkout = usePosCheckout();
  const { form } = useSplitEntry(checkout, total, NOT_BEGUN);
  return (
    <PhoneFrame>
      <SplitSheet
        form={{ ...form, confirm }}
        tender={checkout}
        total={total}
        isProcessing={false}
        problem={null}
        onClose={() => undefined}
      />
    </PhoneFrame>
  );
}

/**
 * Ten percent off: 15,800 less 1,580.
 */
const lowerTotal = () => screen.rerender(<Sheet total={14_220} />);
const raiseSurcharge = () =>
  act(async () => {
    // Writes where the checkout reads its methods from, as a fresh answer of the server would.
    // With nothing cached the updater returns undefined, which leaves the cache alone, and the
    // lookup of the new sum would fail.
    const { queryKey } = branchMethodsQuery(BRANCHES.center);
    queryClient.setQueryData(queryKey, (known) =>
      known?.map((one) => ({ ...one, surchargeValue: '900.00' })),
    );
  });

// On 15,800 the credit surcharge is 500 at first, hence 16,300, and 900 after the change, hence
// 16,700. Debit adds nothing, so its button shows the bare total.
it.each([
  ['a late coupon lowered it', 'Débito', '$15.800', lowerTotal, '$14.220'],
  ['the office raised a surcharge', 'Crédito', '$16.300', raiseSurcharge, '$16.700'],
])(
  'a tap that was meant for the sum before %s pays nothing',
  async (_, method, sum, change, now) => {
    render(<Sheet total={15_800} />, { wrapper: shift.wrapper });
    fireEvent.press(await screen.findByText(method));
    fireEvent.changeText(screen.getByLabelText('Monto de la parte 1'), '15800');
    // Matches the button whatever sum it bears, because it is asked before and after the change.
    const isBusy = () => screen.queryByRole('button', { name: /^Cobrar · /, busy: true }) !== null;
    await waitFor(() => expect(isBusy()).toBe(false));
    // Throws unless the old sum was really in sight, without which the change below would prove
    // nothing.
    screen.getByRole('button', { name: `Cobrar · ${sum}` });
    await change();
    const tap = () => fireEvent.press(screen.getByRole('button', { name: `Cobrar · ${now}` }));
    tap();
    // The new sum is already on the button, yet the first tap on it does not count. The second one
    // does, after the wait.
    expect(confirm).not.toHaveBeenCalled();
    await waitFor(() => expect(isBusy()).toBe(false));
    tap();
    expect(confirm).toHaveBeenCalledTimes(1);
    // The mock is shared by both rows; a call left over from the first would break the counts of
    // the second.
    confirm.mockClear();
  },
);

function CartSheet({ total }: { total: number }) {
  const checkout = usePosCheckout();
  const nothing = () => undefined;
  return (
    <PhoneFrame>
      <SplitPaymentSheet
        checkout={checkout}
        total={total}
        note={null}
        onClose={nothing}
        onDone={nothing}
      />
    </PhoneFrame>
  );
}

it('cash that was shared out before a promotion was known is not taken for less without a word', async () => {
  render(<CartSheet total={15_800} />, { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByText('Efectivo'));
  // The whole sum sits in one cash part, which is no longer right once the total drops.
  fireEvent.changeText(screen.getByLabelText('Monto de la parte 1'), '15800');
  screen.rerender(<CartSheet total={14_220} />);
  const note = 'Ahora son $14.220. En pantalla eran $15.800: avisale al cliente.';
  expect(screen.getByText(note)).toBeVisible();
  // Typing the new sum shows that the cashier has seen it, so the note goes.
  fireEvent.changeText(screen.getByLabelText('Monto de la parte 1'), '14220');
  expect(screen.queryByText(note)).toBeNull();
});

it('a gift card that has too little goes on with its part', async () => {
  // This hook and the one inside CartSheet are separate instances. The code entered here shows up
  // in the sheet because the checkout's state lives outside both.
  const { result } = renderHook(() => usePosCheckout(), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.methods).not.toHaveLength(0));
  act(() => result.current.selectMethod(paymentMethodId('Gift card')));
  act(() => result.current.setGiftCardCode(SAMPLE_CARDS.small));
  expect(isSplitOffered(result.current.tender)).toBe(true);
  render(<CartSheet total={15_800} />, { wrapper: shift.wrapper });
  expect(screen.getByLabelText('Código de la gift card').props.value).toBe(SAMPLE_CARDS.small);
  act(() => result.current.selectMethod(paymentMethodId('Débito')));
  expect(isSplitOffered(result.current.tender)).toBe(false);
});

it('says what is still missing also while the keyboard takes the room of the summary', async () => {
  render(<Sheet total={15_800} />, { wrapper: shift.wrapper });
  fireEvent.press(await screen.findByText('Débito'));
  fireEvent.changeText(screen.getByLabelText('Monto de la parte 1'), '5800');
  // A height above zero is what makes the sheet drop its summary and put the missing sum, 15,800
  // less 5,800, into the description.
  const endCoordinates = { height: 300, screenY: 1034, screenX: 0, width: 400 };
  act(() => DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates }));
  expect(screen.getByText('Total a repartir · $15.800 · Falta $10.000')).toBeVisible();
});
