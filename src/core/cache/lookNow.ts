import type { FetchQueryOptions, QueryClient, QueryKey } from '@tanstack/react-query';
import { withinLimit } from '../api/timeLimit';
import { readNow } from './readNow';

/** Over a silent line, the write that follows has to fail soon enough. */
const LOOK_MS = 3000;

/** What the server has before a write that others may have overtaken. Null when nobody can tell in time. */
export const lookNow = <Result, Key extends QueryKey>(
  client: QueryClient,
  query: FetchQueryOptions<Result, Error, Result, Key>,
): Promise<Result | null> =>
  withinLimit(readNow(client, query), { milliseconds: LOOK_MS }).catch(() => null);
