/*
 * Turns the query for tag keys into a lookup by branch, with loading, problem and retry for the
 * form; after an error, keys fetched earlier are withheld too.
 */
import { useNfcTagKeys } from '@/domain/room/qr-points/qrPointQueries';
import type { NfcWriteTarget } from './nfcWriteSession';

/** The passwords of the branches' tags, while a form needs them. */
export function useTagKeys(isNeeded: boolean) {
  const { data, isError, isFetching, refetch } = useNfcTagKeys(isNeeded);
  const byBranch =
    isNeeded && data && !isError
      ? new Map(data.map(({ locationId, keys }) => [locationId, keys]))
      : undefined;
  return {
    byBranch,
    // False for a target without a branch and for an empty list of keys.
    protects: ({ locationId }: NfcWriteTarget) => Boolean(byBranch?.get(locationId ?? '')?.length),
    isLoading: isNeeded && !byBranch && isFetching,
    problem:
      isNeeded && isError && !isFetching
        ? 'No pudimos preparar la protección del tag. Revisá la conexión y probá de nuevo.'
        : null,
    retry: () => void refetch(),
  };
}
