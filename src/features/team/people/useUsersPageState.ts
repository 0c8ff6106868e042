/*
 * Holds the search text of the users list, queries with its trimmed and debounced form, and
 * returns the raw text so that typing shows at once.
 */
import { useState } from 'react';
import { useDebouncedQuery } from '@/core/text/useDebouncedQuery';
import { useUsers } from '@/domain/people/userQueries';
import { listSummary } from '@/ui';

const TYPING_PAUSE_MS = 300;

export function useUsersPageState() {
  const [typed, setTyped] = useState('');
  const search = useDebouncedQuery(typed.trim(), TYPING_PAUSE_MS);
  const query = useUsers(search);
  const people = query.data?.items ?? [];
  return {
    query,
    people,
    summary: listSummary(people.length, query.data?.meta.total, 'personas'),
    search: typed,
    setSearch: setTyped,
  };
}
