/*
 * Checks how pageQuery folds several queries into one page state, and which of them a return to
 * the page reads again. The first part passes fixed query answers through readWith and pageState;
 * the second counts refetch calls made by useReadAtReturn.
 */
import '@/core/device/writeBehindStorage';
import { renderHook } from '@testing-library/react-native';
import { type PageQuery, pageState, readTogether, readWith, useReadAtReturn } from './pageQuery';

// Runs the focus effect as a plain effect, so rendering the hook stands for coming back to the
// page and no navigator is needed.
jest.mock('expo-router', () => ({
  useFocusEffect: (effect: () => void) => jest.requireActual('react').useEffect(effect, [effect]),
}));

const query = { isError: false, isFetching: false, isStale: false, refetch: jest.fn() };
/**
 * Not yet fetched, so readWith holds the page's own data back, and isFetching then makes the state
 * 'loading'.
 */
const waiting = { ...query, data: undefined, isFetching: true, isFetched: false };
const failed = { ...query, data: undefined, isError: true, isFetched: true };
const read = { ...query, data: [], isFetched: true };

test.each<[string, PageQuery & { isFetched: boolean }, typeof waiting | typeof failed, string]>([
  ['waits for what will stand above it', read, waiting, 'loading'],
  ['goes without what failed', read, failed, 'read'],
  ['stays while that is read once more', read, { ...failed, isFetching: true }, 'read'],
  ['has failed when its own record did', failed, failed, 'failed'],
])('a page %s', (_, own, other, state) => {
  expect(pageState(readWith(own, other))).toBe(state);
});

test('a return to a page reads again only the part of it that has grown old', () => {
  // Each part gets a refetch of its own; the one in `query` is shared and would add up all calls.
  const part = (isStale: boolean) => ({ ...read, isStale, refetch: jest.fn() });
  const [products, stock, branch] = [part(false), part(true), part(false)];
  // The groups are nested: the outer parts are the pair and branch, the pair's are products and
  // stock. Stock makes the pair stale as a whole, yet only stock is read, because a group is
  // judged part by part.
  renderHook(() =>
    useReadAtReturn(readWith({ ...readTogether(products, stock), data: [] }, branch)),
  );
  const readings = [products, stock, branch].map(({ refetch }) => refetch.mock.calls.length);
  expect(readings).toEqual([0, 1, 0]);
});
