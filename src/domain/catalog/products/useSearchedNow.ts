import { useQuery } from '@tanstack/react-query';
import { LONG_LIST } from '@/core/cache/longLists';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { foundProductsQuery } from './findProducts';

const LETTERS = 3;
/** Among more, people go on typing. */
const MOST = 20;

type Search = {
  /** Empty while nobody looks for anything. */
  search: string;
  /** How many products are left of it. */
  found: number;
  /** How many there are; infinitely many while nobody knows. */
  known: number;
  isActive?: true;
};

/**
 * A long menu is read twice an hour. Whoever looks for something there waits no longer for what a colleague has just
 * added, nor for a dish that is no longer sold out. Answers what the service has found.
 */
export function useSearchedNow({ search, found, known, isActive }: Search) {
  const branchId = useCurrentBranchId();
  return useQuery({
    ...foundProductsQuery(branchId, { search, isActive, limit: MOST }),
    enabled: known > LONG_LIST && search.length >= LETTERS && found <= MOST,
  }).data;
}
