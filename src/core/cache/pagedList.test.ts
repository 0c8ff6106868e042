/*
 * Runs `fetchAllPages` against a replaced `apiClient.get` and checks which rows come back, in what
 * order and after how many requests. `serve` plays a server that pages; tests on failures wrap its
 * answer and spoil chosen pages. The later pages are read by several readers at once, so tests
 * count requests and leave the order in which they are made open. Timers are real here, and the
 * second try for a lost page does take its second.
 */
import { inListOrder } from '#demo/engine/listOrder';
import { apiClient } from '@/core/api/apiClient';
import type { PendingResponse } from '@/core/api/httpClient';
import { fetchAllPages } from './pagedList';

/**
 * One spy for all tests. `mockClear` empties its list of calls but keeps the implementation, so
 * each test has to set its own before it reads.
 */
const get = jest.spyOn(apiClient, 'get');

type Service = {
  total?: number;
  /** Rows per page, where that is less than was asked for. */
  most?: number;
  /** All rows are equal in its order. */
  hasTies?: boolean;
};

/** A server that holds `rows` rows and says it holds `total`. */
function serve(rows: number, { total = rows, most = 100, hasTies }: Service = {}) {
  const all = Array.from({ length: rows }, (_, index) => ({ id: String(index) }));
  get.mockImplementation((_path, { searchParams } = {}) => {
    const page = Number(searchParams?.page);
    const limit = Math.min(Number(searchParams?.limit), most);
    // With ties the order depends on the page that is asked for, so a row can come on two pages or
    // on none.
    const items = (hasTies ? inListOrder('products', all, page) : all).slice(
      (page - 1) * limit,
      page * limit,
    );
    return { json: async () => ({ items, meta: { page, total, limit } }) } as PendingResponse;
  });
}

beforeEach(() => get.mockClear());

// The limit is 1000 rows, whatever the page size: 1500 rows take ten requests of 100 or twenty of
// 50. In the fourth case the server says 60 and gives 40. That is one page by its own count, so
// nothing more is asked and the list is called truncated.
it.each([
  { rows: 250, total: 250, requests: 3, read: 250, truncated: false },
  { rows: 1500, total: 1500, requests: 10, read: 1000, truncated: true },
  { rows: 100, total: 100, requests: 1, read: 100, truncated: false },
  { rows: 40, total: 60, requests: 1, read: 40, truncated: true },
  { rows: 250, total: 250, most: 50, requests: 5, read: 250, truncated: false },
  { rows: 1500, total: 1500, most: 50, requests: 20, read: 1000, truncated: true },
])('reads $read of $total rows in $requests requests', async (expected) => {
  serve(expected.rows, expected);
  const { items, total, truncated } = await fetchAllPages('products', { search: 'té' });
  expect(items.map(({ id }) => Number(id))).toEqual([...Array(expected.read).keys()]);
  expect({ total, truncated }).toEqual({ total: expected.total, truncated: expected.truncated });
  expect(get).toHaveBeenCalledTimes(expected.requests);
  // The last request asks for the last page that is needed, with the filters on it, and for 100
  // rows even where the server gives 50.
  expect(get.mock.lastCall?.[1]?.searchParams).toEqual({
    search: 'té',
    page: String(expected.requests),
    limit: '100',
  });
});

describe('without a limit', () => {
  const readAll = () => fetchAllPages('products', {}, undefined, { hasNoLimit: true });

  // Several pages are on their way at once, and each is put at its own place, not in the order of
  // arrival. Thirty requests mean that no page was read twice.
  it('reads 3,000 rows in their order, a few pages at a time', async () => {
    serve(3000);
    const reading = readAll();
    await new Promise(setImmediate);
    const { items, truncated } = await reading;
    expect(items.map(({ id }) => Number(id))).toEqual([...Array(3000).keys()]);
    expect(truncated).toBe(false);
    expect(get).toHaveBeenCalledTimes(30);
  });

  // At 50 rows a page these are 21 and 67 pages. The ids are counted as a set, because a row that
  // comes twice could otherwise stand in for one that is missing.
  it.each([1012, 3330])(
    'finds all of %i rows that change pages between two requests',
    async (rows) => {
      serve(rows, { most: 50, hasTies: true });
      const { items, truncated } = await readAll();
      expect(new Set(items.map(({ id }) => id)).size).toBe(rows);
      expect(truncated).toBe(false);
    },
  );

  // Page 2 is among the first that the readers take after page 1. Its refusal sets `next` past the
  // end, so the others stop after what they have begun, instead of going through all 30.
  it('reads no further once a page is refused', async () => {
    const refusal = Object.assign(new Error('Stumbled'), { response: { status: 403 } });
    serve(3000);
    const answer = get.getMockImplementation();
    get.mockImplementation((path, options) => {
      if (Number(options?.searchParams?.page) !== 2)
        return answer?.(path, options) as PendingResponse;
      return { json: () => Promise.reject(refusal) } as PendingResponse;
    });
    await expect(readAll()).rejects.toThrow('Stumbled');
    // Gives the other readers time to ask for more, if they were going to. Counting at once would
    // miss that.
    await new Promise(setImmediate);
    expect(get.mock.calls.length).toBeLessThan(10);
  });

  // Page 20 fails once, without any answer from the server. The second try makes 31 requests;
  // reading the whole list anew would make about twice as many.
  it('asks once more for a page that was lost, and not for all the others', async () => {
    serve(3000);
    const answer = get.getMockImplementation() ?? apiClient.get;
    let isLost = false;
    get.mockImplementation((path, options) => {
      if (isLost || Number(options?.searchParams?.page) !== 20) return answer(path, options);
      isLost = true;
      return { json: () => Promise.reject(new TypeError('Failed to fetch')) } as PendingResponse;
    });
    expect((await readAll()).items).toHaveLength(3000);
    expect(get).toHaveBeenCalledTimes(31);
  });

  // The last pages answer 500 each time. With three of them, pages 1 to 27 remain, which is 2700
  // rows. A fourth is more than `MOST_LACKING`, so the reading fails as a whole.
  it.each([
    [3, 2700],
    [4, undefined],
  ])('does without %i pages that the service stumbles over: %s', async (stumbles, read) => {
    const stumble = Object.assign(new Error('Stumbled'), { response: { status: 500 } });
    serve(3000);
    const answer = get.getMockImplementation() ?? apiClient.get;
    get.mockImplementation((path, options) =>
      Number(options?.searchParams?.page) > 30 - stumbles
        ? ({ json: () => Promise.reject(stumble) } as PendingResponse)
        : answer(path, options),
    );
    const options = { hasNoLimit: true, mayLackPages: true };
    const list = await fetchAllPages('products', {}, undefined, options).catch(() => undefined);
    expect(list?.items.length).toBe(read);
    // Without `mayLackPages`, even three such pages are too many.
    await expect(readAll()).rejects.toThrow('Stumbled');
  });

  // Row 0 goes after the first answer, so page 2 begins with row 101 and row 100 is on no page.
  // That first pass also has 249 different rows, but against a total of 250. Only `truncated`
  // therefore shows that the list was read again with the new total.
  it('finds the row that slipped into an earlier page when another was deleted', async () => {
    const rows = Array.from({ length: 250 }, (_, index) => ({ id: String(index) }));
    get.mockImplementation((_path, { searchParams } = {}) => {
      const page = Number(searchParams?.page);
      const items = rows.slice((page - 1) * 100, page * 100);
      const meta = { page, total: rows.length, limit: 100 };
      if (get.mock.calls.length === 1) rows.shift();
      return { json: async () => ({ items, meta }) } as PendingResponse;
    });
    const { items, truncated } = await readAll();
    expect(items).toHaveLength(249);
    expect(truncated).toBe(false);
  });
});
