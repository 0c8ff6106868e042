/*
 * Cuts one page out of a full list by the query of a request, after `inListOrder` has rearranged
 * the whole list where the settings ask for it.
 */
import { API_ROOT } from './apiRoot';
import { inListOrder } from './listOrder';
import type { Request } from './service';

export type Page<T> = {
  items: T[];
  meta: { page: number; total: number; totalPages: number; limit: number };
};

const DEFAULT_LIMIT = 20;
const MAX_LIMIT = 200;
const SHORT_LIMIT = 50;

/**
 * Missing text, words, zero and negative numbers give the fallback, and so does "0.5", which is
 * cut to 0.
 */
const positive = (text: string | undefined, fallback: number) => {
  const number = Math.trunc(Number(text));
  return number > 0 ? number : fallback;
};

/** How many rows a list answers at a time. */
export const limitOf = (c: Request, parameter = 'limit'): number =>
  Math.min(
    positive(c.req.query(parameter), DEFAULT_LIMIT),
    c.get('settings').sendsShortPages ? SHORT_LIMIT : MAX_LIMIT,
  );

/** One page of the rows, by the query parameters `page` and `limit`. */
export function pageOf<T extends object>(c: Request, rows: readonly T[]): Page<T> {
  const limit = limitOf(c);
  const page = positive(c.req.query('page'), 1);
  const list = c.get('settings').shufflesLists
    ? inListOrder(c.req.path.slice(API_ROOT.length + 1), rows, page)
    : rows;
  // With 41 rows and a limit of 20 there are 3 pages, and the last has one row. A page past the
  // end is empty but keeps the true total.
  return {
    items: list.slice((page - 1) * limit, page * limit),
    meta: { page, total: rows.length, totalPages: Math.ceil(rows.length / limit), limit },
  };
}
