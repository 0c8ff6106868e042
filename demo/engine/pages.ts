import type { Request } from './service';

export type Page<T> = {
  items: T[];
  meta: { page: number; total: number; totalPages: number; limit: number };
};

const DEFAULT_LIMIT = 20;
const MAX_LIMIT = 200;

const positive = (text: string | undefined, fallback: number) => {
  const number = Math.trunc(Number(text));
  return number > 0 ? number : fallback;
};

/** One page of the rows, by the query parameters `page` and `limit`. */
export function pageOf<T>(c: Request, rows: readonly T[]): Page<T> {
  const limit = Math.min(positive(c.req.query('limit'), DEFAULT_LIMIT), MAX_LIMIT);
  const page = positive(c.req.query('page'), 1);
  return {
    items: rows.slice((page - 1) * limit, page * limit),
    meta: { page, total: rows.length, totalPages: Math.ceil(rows.length / limit), limit },
  };
}
