/*
 * Drives the gift card hooks and requests through a demo service that is started anew for each
 * test, so cards added or spent in one don't reach the next. Together the tests follow a card from
 * issue to void, search for one through many pages, read the newest from a list in either order,
 * and pay an order with one. Some change the demo's state or its answers first, to reach cases
 * that its sample cards don't offer.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { paymentMethodId, productId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { memberId } from '#demo/seed/people';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import type { PendingResponse } from '@/core/api/httpClient';
import {
  fetchGiftCardBalance,
  fetchNewestCards,
  useGiftCardDetail,
  useGiftCards,
} from './giftCardQueries';
import { useIssueGiftCard, useReloadGiftCard, useVoidGiftCard } from './giftCardWrites';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Reads the shift when it is called, so it works only inside a test, after beforeEach has set one.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

test('a card is issued, reloaded and voided, and the list follows', async () => {
  const screen = use(() => ({
    list: useGiftCards(),
    issue: useIssueGiftCard(),
    reload: useReloadGiftCard(),
    void: useVoidGiftCard(),
  }));
  await waitFor(() => expect(screen.current.list.data?.items).toHaveLength(5));
  const { code } = await act(() => screen.current.issue.mutateAsync({ initialBalance: 20_000 }));
  // A function, because each render replaces the current result; a card read once would stay as it
  // was before the reload.
  const first = () => screen.current.list.data?.items[0];
  await waitFor(() => expect(first()).toMatchObject({ code, expiresAt: null }));
  await act(() => screen.current.reload.mutateAsync({ code, amount: 5000, attempt: 'one' }));
  await waitFor(() => expect(first()).toMatchObject({ balance: '25000.00' }));
  await act(() => screen.current.void.mutateAsync({ code, reason: 'Perdida' }));
  await waitFor(() => expect(first()).toMatchObject({ status: 'VOID' }));
  const bodies = shift.demo.switches.received.filter(({ method }) => method === 'POST');
  // One request for each write, and neither the code nor the attempt is in a body: the code goes
  // in the path, and the attempt is not sent along.
  expect(bodies.map(({ body }) => body)).toEqual([
    { initialBalance: 20_000 },
    { amount: 5000 },
    { reason: 'Perdida' },
  ]);
});

test('a card is found by its id behind hundreds of newer ones', async () => {
  const { giftCards } = shift.demo.state;
  const [oldest] = giftCards.values();
  if (!oldest) throw new Error('There are no cards.');
  // Each copy gets a code of its own, so finding the code of the oldest proves that no copy was
  // taken for it.
  for (let number = 0; number < 220; number++) {
    const id = `new-${number}`;
    giftCards.set(id, { ...oldest, id, code: id });
  }
  // No list has been loaded here, so both hooks go through the pages. An id that no page holds
  // ends as null, not as an error.
  const screen = use(() => ({ card: useGiftCardDetail(oldest.id), none: useGiftCardDetail('x') }));
  await waitFor(() => expect(screen.current.card.data?.code).toBe(oldest.code));
  await waitFor(() => expect(screen.current.none.data).toBeNull());
});

// With 1 the oldest card stands first, so the newest must be fetched from the last pages; with -1
// the first page already has them.
test.each([1, -1])('the newest cards are found at whichever end they stand (%i)', async (order) => {
  // Card 229 is created 229 minutes after the epoch and is the newest. ISO texts of one format
  // sort as their times do.
  const cards = Array.from({ length: 230 }, (_, minute) => ({
    id: `card ${minute}`,
    createdAt: new Date(minute * 60_000).toISOString(),
  }));
  cards.sort((a, b) => order * a.createdAt.localeCompare(b.createdAt));
  const get = jest.spyOn(apiClient, 'get').mockImplementation((_path, { searchParams } = {}) => {
    const [page, limit] = [Number(searchParams?.page), Number(searchParams?.limit)];
    const items = cards.slice((page - 1) * limit, page * limit);
    const meta = { page, limit, total: cards.length };
    return { json: async () => ({ items, meta }) } as PendingResponse;
  });
  const [newest, next] = await fetchNewestCards();
  expect([newest?.id, next?.id]).toEqual(['card 229', 'card 228']);
  get.mockRestore();
});

test('a card is issued where the service answers their list without a word on pages', async () => {
  const issue = use(useIssueGiftCard);
  const card = { id: 'first', code: 'FIRST', createdAt: '2027-01-01T12:00:00Z' };
  // The answer has no meta, from which fetchNewestCards works out the last page. Issuing reads
  // this list before it sends anything, so a failure there would keep the card from being issued.
  shift.demo.switches.add({
    method: 'GET',
    path: 'gift-cards',
    answer: { status: 200, body: { items: [card] } },
    times: 9,
  });
  const { code } = await act(() => issue.current.mutateAsync({ initialBalance: 20_000 }));
  expect(await fetchGiftCardBalance(code)).toMatchObject({ balance: '20000.00' });
});

test('a payment takes from the balance of its card, whose code may be typed in any case', async () => {
  const order = await apiClient
    .post('pos-orders', {
      json: {
        sessionId: SAMPLE_TILL,
        waiterId: memberId('caja@boldo.test'),
        channel: 'POS',
        diningMode: 'TAKEAWAY',
        offlineId: 'sale-1',
        items: [{ productId: productId('Espresso'), quantity: 1, unitPrice: '1990.00' }],
      },
    })
    .json<{ id: string }>();
  // The code goes out just as it is given, without normalizeGiftCardCode, so the lower case below
  // reaches the service. It also serves as the offlineId, which keeps the two payments apart.
  const payWith = (giftCardCode: string) =>
    apiClient.post(`pos-orders/${order.id}/payments`, {
      json: {
        paymentMethodId: paymentMethodId('Gift card'),
        amount: 1990,
        offlineId: giftCardCode,
        giftCardCode,
      },
    });
  // The refused payment comes first and must leave the order open, or the next one could not pay
  // it.
  await expect(payWith(SAMPLE_CARDS.expired)).rejects.toMatchObject({
    errorCode: 'GIFT_CARD_EXPIRED',
  });
  await payWith(SAMPLE_CARDS.small.toLowerCase());
  // 310 is what remains of 2300 after the 1990 of the order.
  expect(await fetchGiftCardBalance(SAMPLE_CARDS.small)).toMatchObject({ balance: '310.00' });
});
