import { useQuery } from '@tanstack/react-query';
import { useCan } from '@/core/permissions/grants';
import { websiteQuery } from '@/domain/online-store/website/websiteQueries';

/**
 * The address of the business's store, for links that are printed or written on tags: a wrong one would
 * stay there for ever. So what an earlier screen read doesn't count, and neither does it after a failure.
 */
export function useStoreAddress() {
  const isAllowed = useCan('WEBSITE_VIEW');
  const { data, isError, isFetching, isFetchedAfterMount, refetch } = useQuery({
    ...websiteQuery,
    enabled: isAllowed,
    refetchOnMount: 'always',
  });
  const isKnown = isAllowed && isFetchedAfterMount && !isError && data !== undefined;
  return {
    isAllowed,
    isKnown,
    isFailed: isAllowed && isError && !isFetching,
    /** The store's name under our domain. Null until it is known, and for a store without one. */
    slug: (isKnown && data.domainOrSubdomain?.trim()) || null,
    /** A reading under way goes on. */
    retry: () => void refetch({ cancelRefetch: false }),
  };
}
