/*
 * Covers the line above the charge button: what is missing, nothing at first while charging, and a
 * notice once the answer takes more than four seconds.
 */
import { act, render, screen } from '@testing-library/react-native';
import { queryClient } from '@/core/cache/queryClient';
import { processPaymentMutation } from '@/domain/sales/checkout/payment/processPayment';
import { ChargeHint } from './ChargeHint';

it('says why the button is grey, and after a while why nothing happens', () => {
  jest.useFakeTimers();
  render(<ChargeHint missing="Falta el monto recibido" isCharging={false} />);
  expect(screen.getByText('Falta el monto recibido')).toBeVisible();
  screen.rerender(<ChargeHint isCharging />);
  expect(screen.toJSON()).toBeNull();
  act(() => jest.advanceTimersByTime(5000));
  expect(screen.getByText(/^El servicio tarda en responder/)).toBeVisible();
  screen.rerender(<ChargeHint isCharging={false} />);
  expect(screen.toJSON()).toBeNull();
});

it('waits anew for each part of a divided payment', async () => {
  jest.useFakeTimers();
  render(<ChargeHint isCharging />);
  const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
  const isLate = () => screen.queryByText(/^El servicio tarda/) !== null;
  // Its promise never settles, so each payment stays unanswered for as long as the test runs.
  const unanswered = { ...processPaymentMutation, mutationFn: () => new Promise<void>(() => {}) };
  for (const _part of ['Efectivo', 'Débito']) {
    const payment = queryClient.getMutationCache().build(queryClient, unanswered);
    void payment.execute({ orderId: 'o1', dto: { paymentMethodId: '', amount: 1, offlineId: '' } });
    // After the second round 6000 ms have passed in all, but only 3000 since the second payment
    // was sent. Without the restart, the notice would be there.
    await wait(3000);
    expect(isLate()).toBe(false);
  }
  // Now the second payment has waited 5000 ms, past the limit of 4000.
  await wait(2000);
  expect(isLate()).toBe(true);
});
