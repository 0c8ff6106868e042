/*
 * Hands `whatBecameOf` a payment that failed, its error and the payments the server lists, then
 * compares the fate it answers. `fetch` is replaced beneath it, so the real lookup among the
 * listed payments runs.
 */
import '@/core/device/writeBehindStorage';
import { ApiError } from '@/core/api/apiError';
import { REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { whatBecameOf } from './whatBecameOf';

const payment = { paymentMethodId: 'card', amount: 5000, offlineId: 'lunch' };
const giftCard = { ...payment, giftCardCode: 'REGALO' };
/**
 * It has no `offlineId`, so it matches by tender and amount only, 5000 against '5000.00', and
 * could be anybody's.
 */
const equal = { id: 'P1', paymentMethodId: 'card', amount: '5000.00', status: 'COMPLETED' };
const refused = new ApiError(400);
const unanswered = new ApiError(504);

it.each([
  [
    'is paid',
    unanswered,
    [{ ...equal, offlineId: 'lunch' }],
    payment,
    { isPaid: true, sent: payment },
  ],
  [
    'is sent again where a colleague may have paid the same',
    unanswered,
    [equal],
    payment,
    { sent: payment },
  ],
  ['gives way to another one, and may still arrive', unanswered, [], payment, { earlier: payment }],
  ['holds its place while a gift card may have paid', unanswered, [], giftCard, { sent: giftCard }],
  ['was refused', refused, [], giftCard, {}],
])('a payment that failed %s', async (_case, error, items, sent, fate) => {
  jest.spyOn(global, 'fetch').mockResolvedValue(new Response(JSON.stringify({ items })));
  expect(await whatBecameOf(sent, 'order', error)).toEqual(fate);
});

it('leaves a payment open when the service that lost it does not tell of it soon', async () => {
  jest.useFakeTimers();
  // This promise never settles, so only the time limit can end the wait. The fake clock has to
  // pass that limit before `fate` is awaited.
  jest.spyOn(global, 'fetch').mockReturnValue(new Promise(() => undefined));
  const fate = whatBecameOf(payment, 'order');
  await jest.advanceTimersByTimeAsync(REACHABLE_SOON_MS);
  expect(await fate).toEqual({ sent: payment });
});
