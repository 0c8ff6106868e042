import { renderHook } from '@testing-library/react-native';
import { useLoadAtEnd } from './useLoadAtEnd';

it('loads once what was asked for while the list was being read, or had failed', () => {
  const fetchNextPage = jest.fn();
  const pages = (state: { isFetching?: boolean; isFetchNextPageError?: boolean }) => ({
    hasNextPage: true,
    isFetching: false,
    isFetchingNextPage: false,
    isFetchNextPageError: false,
    fetchNextPage,
    ...state,
  });
  const { result, rerender } = renderHook(useLoadAtEnd, {
    initialProps: pages({ isFetching: true }),
  });
  result.current();
  result.current();
  expect(fetchNextPage).not.toHaveBeenCalled();
  rerender(pages({ isFetchNextPageError: true }));
  expect(fetchNextPage).not.toHaveBeenCalled();
  rerender(pages({}));
  rerender(pages({ isFetching: true }));
  rerender(pages({}));
  expect(fetchNextPage).toHaveBeenCalledTimes(1);
  result.current();
  expect(fetchNextPage).toHaveBeenCalledTimes(2);
});
