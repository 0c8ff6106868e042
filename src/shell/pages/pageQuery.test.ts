import '@/core/device/writeBehindStorage';
import { type PageQuery, pageState, readWith } from './pageQuery';

const query = { isError: false, isFetching: false, isStale: false, refetch: jest.fn() };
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
