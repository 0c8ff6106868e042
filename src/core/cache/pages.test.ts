/*
 * Checks how pages are counted, merged, leafed through, collected and searched, mostly on a list
 * of five rows in pages of two. Each row is a single letter, so a string such as `ab` stands for a
 * page and the merged letters show order, gaps and repeats at a glance. Leafing goes through a
 * real `QueryClient`, because `loadsOn` keeps what it knows of a list with its query in the cache.
 * The other functions get a plain loader that answers from an array.
 */
import { QueryClient } from '@tanstack/react-query';
import { inListOrder } from '#demo/engine/listOrder';
import type { PagedList } from './pagedList';
import { asPage, collectPages, findInPages, loadsOn, mergePages, nextPage } from './pages';

type Row = { id: string };

/**
 * Page 1 of a list with five rows, unless `meta` says otherwise. The page count is left out, so it
 * follows as 5 / 2, rounded up to 3.
 */
const pageOf = (ids: string, meta: Partial<PagedList<Row>['meta']>): PagedList<Row> => ({
  items: [...ids].map((id) => ({ id })),
  meta: { page: 1, total: 5, limit: 2, ...meta },
});

const idsOf = ({ items }: PagedList<Row>) => items.map(({ id }) => id).join('');

/** Two at a time, however many were asked for. */
const pageIn = (rows: Row[], page: number) => rows.slice(2 * page - 2, 2 * page);

const pages = [pageOf('ab', {}), pageOf('cd', { page: 2 }), pageOf('e', { page: 3 })];

// A count that the server gives goes before the one that follows from the total: with `totalPages`
// 1 there is no next page, though five rows at two each would make three.
it('counts the pages itself when the server does not', () => {
  expect(pages.map(nextPage)).toEqual([2, 3, undefined]);
  expect(nextPage(pageOf('ab', { totalPages: 1 }))).toBeUndefined();
});

// `b` is on both pages and keeps its first place. The rest of the answer comes from the last page,
// with the page count added. No pages at all give an empty list, not an error.
it('shows a record that moved to a later page once', () => {
  const merged = mergePages([pageOf('ab', {}), pageOf('bc', { page: 2 })]);
  expect(idsOf(merged)).toBe('abc');
  expect(merged.meta).toEqual({ page: 2, total: 5, limit: 2, totalPages: 3 });
  expect(mergePages([]).meta).toEqual({ page: 1, total: 0, totalPages: 0, limit: 50 });
});

// Seven rows at three a page make three pages, and their order differs from page to page. Rows
// that were on none of them are looked for when the last page is read and put at its end, so all
// seven letters are there once.
it('has all rows once somebody has leafed to the end, though some changed pages meanwhile', async () => {
  const rows = [...'abcdefg'].map((id) => ({ id }));
  const readPage = async (page: number, _signal: AbortSignal, limit: number) => ({
    items: inListOrder('spices', rows, page).slice((page - 1) * limit, page * limit),
    meta: { page, limit, total: rows.length },
  });
  const client = new QueryClient();
  const leaf = (pages: number) =>
    client.fetchInfiniteQuery({ queryKey: ['spices'], ...loadsOn(readPage, 3), pages });
  // The second round reads the same query again. What the pages have shown must be forgotten at
  // page 1, or the set would already hold seven ids and no lost row would be looked for.
  for (const _time of ['first', 'again']) {
    const { pages: read } = await leaf(3);
    expect(idsOf(mergePages(read))).toBe('gfecbad');
  }
  client.clear();
});

describe('collecting a whole list', () => {
  // Ignores the page size that is asked for, so a second reading gets the same answers as the
  // first. Beyond the last answer it gives an empty page.
  const collect = (answers: PagedList<Row>[]) =>
    collectPages(async (page) => answers[page - 1] ?? pageOf('', { page }));

  it('reads every page', async () => {
    expect(idsOf(await collect(pages))).toBe('abcde');
    expect(idsOf(await collect([pageOf('', { total: 0, totalPages: 0 })]))).toBe('');
  });

  // The first reading gives `ab`, `bd` and `e`, which is four rows of five. The second asks for
  // fewer rows at a time, which is how the loader tells the two apart. It gets `abcd` and `e`, the
  // fourth and fifth entries, where `c` is found.
  it('finds the row that was lost between two pages when it asks for others', async () => {
    const inPages = ['ab', 'bd', 'e', 'abcd', 'e'];
    let size = 0;
    const list = await collectPages(async (page, limit) => {
      size ||= limit;
      const isAgain = limit < size;
      const meta = isAgain ? { page, limit: 4 } : { page };
      return pageOf(inPages[page - 1 + (isAgain ? 3 : 0)] ?? '', meta);
    });
    expect(idsOf(list)).toBe('abcde');
  });

  // The first four cases contradict page 1 or the page asked for, and are refused as soon as page
  // 2 comes. In the last one each page is consistent in itself, but `ab`, `bc` and `e` make four
  // rows of five however often they are read, so it is refused only at the end.
  it.each<[string, PagedList<Row>, string]>([
    ['the total changes', pageOf('cd', { page: 2, total: 6 }), 'La paginación cambió'],
    ['a middle page is empty', pageOf('', { page: 2 }), 'La paginación cambió'],
    ['another page comes', pageOf('ab', { page: 1 }), 'La paginación cambió'],
    ['the page count is wrong', pageOf('cd', { page: 2, totalPages: 2 }), 'La paginación cambió'],
    ['a row comes twice each time', pageOf('bc', { page: 2 }), 'La lista está incompleta'],
  ])('gives up when %s', async (_case, second, message) => {
    await expect(collect([pages[0], second, pages[2]] as PagedList<Row>[])).rejects.toThrow(
      message,
    );
  });
});

// The service gives two rows where four were asked for, so a short page must not end the list.
// With a total of 5, page 3 has one row, and 3 × 1 is below 5, so an empty fourth page ends it;
// without a total the same page does. Where the whole list comes each time, the second answer
// begins with the same row as the first, and that ends it.
it.each<[string, (rows: Row[], page: number) => Parameters<typeof asPage<Row>>[0], number]>([
  ['says how many there are', (rows, page) => ({ items: pageIn(rows, page), total: 5 }), 5],
  ['says nothing of the rest', (rows, page) => ({ items: pageIn(rows, page) }), 0],
  ['knows no pages', (items) => ({ items }), 0],
  [
    'has a word on pages',
    (rows, page) => ({ items: pageIn(rows, page), meta: { page, total: 5, limit: 2 } }),
    5,
  ],
])(
  'leafs to the end where the service gives few rows at a time and %s',
  async (_how, answer, total) => {
    const rows = [...'abcde'].map((id) => ({ id }));
    const client = new QueryClient();
    const list = await client.fetchInfiniteQuery({
      queryKey: ['shifts'],
      ...loadsOn(async (page) => asPage(answer(rows, page), page, 4)),
      pages: 9,
    });
    client.clear();
    const { items, meta } = mergePages(list.pages);
    expect(idsOf({ items, meta })).toBe('abcde');
    expect(meta.total).toBe(total);
    expect(list.pages.length).toBeLessThan(5);
  },
);

// In the last case each answer promises one more page. The search ends because page 2 begins like
// page 1 and has a total of 0; a third request would find no answer in the array.
it.each<[string, PagedList<Row>[], Row | null]>([
  [
    'on a later page',
    [pageOf('ab', { totalPages: 2 }), pageOf('c', { page: 2, totalPages: 2 })],
    { id: 'c' },
  ],
  [
    'in an answer without a word on pages',
    [{ items: [{ id: 'c' }] } as PagedList<Row>],
    { id: 'c' },
  ],
  ['nowhere, though the answer is without one', [{ items: [{ id: 'a' }] } as PagedList<Row>], null],
  [
    'nowhere, though each page is the same whole list',
    [1, 2].map((page) => pageOf('ab', { page, total: 0, totalPages: page + 1 })),
    null,
  ],
])('finds a record %s', async (_where, pages, found) => {
  const load = async (page: number) => pages[page - 1] as PagedList<Row>;
  expect(await findInPages(load, ({ id }) => id === 'c')).toEqual(found);
});
