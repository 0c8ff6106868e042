/*
 * Plays the states of an infinite query through the hook by rerendering it, and counts the calls
 * of one shared mock, which is reset before each test.
 */
import { renderHook } from '@testing-library/react-native';
import { type MorePages, useLoadAtEnd } from './useLoadAtEnd';

const fetchNextPage = jest.fn();
const pages = (state: Partial<MorePages>) => ({
  hasNextPage: true,
  isFetching: false,
  isFetchingNextPage: false,
  isFetchNextPageError: false,
  fetchNextPage,
  ...state,
});

beforeEach(() => fetchNextPage.mockReset());

it('loads once what was asked for while the list was being read, or had failed', () => {
  const { result, rerender } = renderHook(useLoadAtEnd, {
    initialProps: pages({ isFetching: true }),
  });
  result.current();
  result.current();
  expect(fetchNextPage).not.toHaveBeenCalled();
  rerender(pages({ isFetchNextPageError: true }));
  expect(fetchNextPage).not.toHaveBeenCalled();
  rerender(pages({}));
  // Another read starts and ends, so loading becomes possible a second time; the wait was already
  // used up, and the count stays at one.
  rerender(pages({ isFetching: true }));
  rerender(pages({}));
  expect(fetchNextPage).toHaveBeenCalledTimes(1);
  result.current();
  expect(fetchNextPage).toHaveBeenCalledTimes(2);
});

it('loads no second page for a list that was still empty when its end was in sight', () => {
  const { result, rerender } = renderHook(useLoadAtEnd, {
    initialProps: pages({ hasNextPage: false, isFetching: true }),
  });
  // Without a next page this call leaves nothing waiting, so the rerender finds no request to make
  // good.
  result.current();
  rerender(pages({}));
  expect(fetchNextPage).not.toHaveBeenCalled();
});
