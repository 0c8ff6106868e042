import { apiClient } from '@/core/api/apiClient';
import type { PendingResponse } from '@/core/api/httpClient';
import { fetchAllPages } from './pagedList';

const get = jest.spyOn(apiClient, 'get');

/** A server that holds `rows` rows and says it holds `total`. */
function serve(rows: number, total = rows) {
  const all = Array.from({ length: rows }, (_, index) => index);
  get.mockImplementation((_path, { searchParams } = {}) => {
    const [page, limit] = [Number(searchParams?.page), Number(searchParams?.limit)];
    const items = all.slice((page - 1) * limit, page * limit);
    return { json: async () => ({ items, meta: { page, total, limit } }) } as PendingResponse;
  });
}

beforeEach(() => get.mockClear());

it.each([
  { rows: 250, total: 250, requests: 3, read: 250, truncated: false },
  { rows: 1500, total: 1500, requests: 10, read: 1000, truncated: true },
  { rows: 100, total: 100, requests: 1, read: 100, truncated: false },
  { rows: 40, total: 60, requests: 1, read: 40, truncated: true },
])('reads $read of $total rows in $requests requests', async (expected) => {
  serve(expected.rows, expected.total);
  const { items, total, truncated } = await fetchAllPages('products', { search: 'té' });
  expect(items).toEqual(Array.from({ length: expected.read }, (_, index) => index));
  expect({ total, truncated }).toEqual({ total: expected.total, truncated: expected.truncated });
  expect(get).toHaveBeenCalledTimes(expected.requests);
  expect(get.mock.lastCall?.[1]?.searchParams).toEqual({
    search: 'té',
    page: String(expected.requests),
    limit: '100',
  });
});
