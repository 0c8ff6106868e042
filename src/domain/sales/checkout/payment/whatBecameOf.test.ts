import '@/core/device/writeBehindStorage';
import { REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { whatBecameOf } from './whatBecameOf';

it('leaves a payment open when the service that lost it does not tell of it soon', async () => {
  jest.useFakeTimers();
  jest.spyOn(global, 'fetch').mockReturnValue(new Promise(() => undefined));
  const payment = { paymentMethodId: 'card', amount: 5000, offlineId: 'lunch' };
  const fate = whatBecameOf(payment, 'order');
  await jest.advanceTimersByTimeAsync(REACHABLE_SOON_MS);
  expect(await fate).toEqual({ sent: payment });
});
