/*
 * Renders the refund form on a demo shift and checks which methods it offers for giving money
 * back, depending on the one that paid.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { totalsOf } from '#demo/flows/pricing';
import { payAsColleague } from '#tests/payAsColleague';
import { startTestShift } from '#tests/startTestShift';
import { TENDER_KINDS } from '@/domain/sales/payments/tender/tenderKinds';
import { useRefundForm } from './useRefundForm';

it('what needs the number of a voucher takes back only what it has paid', async () => {
  // Any `mustSend` other than null makes the form keep a method for its own payments.
  jest.replaceProperty(TENDER_KINDS.TRANSFER, 'mustSend', 'reference' as never);
  const shift = await startTestShift();
  const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'PREPARING');
  if (!order) throw new Error('Nobody has an open account.');
  // One payment covers the whole total, so the form selects it without a pick.
  const waysBackOf = async (paidWith: string) => {
    order.payments = [];
    payAsColleague(order, paidWith, Number(totalsOf(order).total));
    const { result, unmount } = renderHook(() => useRefundForm(order.id), shift);
    await waitFor(() => expect(result.current.payment).toBeDefined());
    // Payments and methods load separately; reading earlier could find an empty list.
    await waitFor(() => expect(result.current.waysBack).not.toEqual([]));
    const names = result.current.waysBack.map(({ name }) => name);
    unmount();
    return names;
  };
  // The exact list matters here: it proves that Transferencia is missing.
  expect(await waysBackOf('Efectivo')).toEqual(['Efectivo', 'Débito', 'Crédito']);
  expect(await waysBackOf('Transferencia')).toContain('Transferencia');
  await shift.end();
});
