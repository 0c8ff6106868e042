/*
 * Follows one notice of failed deliveries through a single stretch of fake time, feeding the hook
 * a new list at each read. The steps build on each other, because the hook remembers which ids it
 * has told of and until when the notice may stay.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setToastAdapter } from '@/core/notices/addToast';
import { useDeliveriesInBackground } from '@/domain/orders/couriers/courierQueries';
import { clearToasts, dismissToast, isShown, showToast, useToasts } from '@/ui/toast/toasts';
import { useFailedDeliveryNotice } from './useFailedDeliveryNotice';

// Ignores the flag it is called with, so permission and branch play no part here.
jest.mock('@/domain/orders/couriers/courierQueries', () => ({
  useDeliveriesInBackground: jest.fn(() => ({})),
}));

/**
 * The id depends on the number alone, so a delivery that is read twice counts as known.
 */
const deliveryOf = (orderNumber: number) => ({
  id: `delivery ${orderNumber}`,
  status: 'FAILED',
  orderNumber,
  courierName: 'Javiera Muñoz',
  deliveryAddress: 'Merced 480',
});

it('tells of all failed deliveries in one notice, and anew only once another one fails', () => {
  jest.useFakeTimers();
  setToastAdapter({ add: showToast, dismiss: dismissToast, isShown });
  const notices = renderHook(useToasts).result;
  // A toast on its way out is still in the list, marked as leaving.
  const live = () => notices.current.filter(({ leaving }) => !leaving);
  const page = renderHook(() => useFailedDeliveryNotice());
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  /** What is told once these are the deliveries that failed. */
  const read = (...numbers: number[]) => {
    const data = numbers.map(deliveryOf);
    jest.mocked(useDeliveriesInBackground).mockReturnValue({ data } as never);
    page.rerender({});
    return live().map(({ title, description }) => `${title} / ${description}`);
  };
  const single = '#9 · No se pudo entregar: llamá al cliente / Javiera Muñoz · Merced 480';
  const several = (count: number, numbers: string) => [
    `${count} pedidos no se pudieron entregar: llamá a los clientes / ${numbers}`,
  ];

  expect(read(9)).toEqual([single]);
  pass(20_000);
  // 7 and 8 are news at 20 s, so the 30 s start over and end at 50 s.
  expect(read(7, 8, 9)).toEqual(several(3, '#7, #8, #9'));
  // Those that are settled give the others no more time.
  pass(20_000);
  expect(read(8, 9)).toEqual(several(2, '#8, #9'));
  pass(9000);
  // At 49 s the text changes but the end does not: one second is left, and the next pass uses it
  // up.
  expect(read(9)).toEqual([single]);
  pass(1000);
  expect(live()).toEqual([]);

  expect(read(9, 10, 11)).toEqual(several(3, '#9, #10, #11'));
  act(() => dismissToast(live()[0]?.id ?? ''));
  // 11 is settled after the notice was dismissed: the ids shrink to 9 and 10 in silence, and 12
  // then counts as news.
  expect(read(9, 10)).toEqual([]);
  expect(read(9, 10, 12)).toEqual(several(3, '#9, #10, #12'));
  // An empty list forgets all told ids, which is why 9 can be news again below.
  expect(read()).toEqual([]);
  // It was sent again, and nobody opened this time either.
  expect(read(9)).toEqual([single]);
  act(clearToasts);
});
