/*
 * Fills in the form for a new method on a test shift and reads the request that reaches the demo
 * server.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { usePaymentMethodForm } from './usePaymentMethodForm';

test('a voucher counts as cash only where somebody says so', async () => {
  const shift = await startTestShift();
  const onClose = jest.fn();
  const { result: form } = renderHook(() => usePaymentMethodForm(undefined, onClose), {
    wrapper: shift.wrapper,
  });
  act(() => form.current.change({ name: 'Amipass' }));
  act(() => form.current.submit());
  expect(form.current.failure?.title).toBe('Elegí el tipo.');

  act(() => form.current.change({ type: 'OTHER' }));
  act(() => form.current.submit());
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // Holds every POST of the test, so a single body also proves that the refused submit sent
  // nothing. `isActive` is true although no step set it.
  const sent = shift.demo.switches.received.filter(({ method }) => method === 'POST');
  expect(sent.map(({ body }) => body)).toEqual([
    { name: 'Amipass', type: 'OTHER', isActive: true },
  ]);
  await shift.end();
});
