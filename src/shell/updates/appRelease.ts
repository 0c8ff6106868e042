import { queryOptions, useQuery } from '@tanstack/react-query';
import { publicApiClient } from '@/core/api/publicClient';
import { appVersion } from '@/platform/appVersion';
import { type AppRelease, releaseVerdict } from './releaseVerdict';

const appReleaseKeys = {
  all: ['app-release'] as const,
  platform: (platform: string) => [...appReleaseKeys.all, platform] as const,
};

const appReleaseQuery = (platform: string) =>
  queryOptions({
    queryKey: appReleaseKeys.platform(platform),
    queryFn: ({ signal }) =>
      publicApiClient.get('app-release', { searchParams: { platform }, signal }).json<AppRelease>(),
    // A browser always runs the newest app and has nothing to install.
    enabled: appVersion.installed !== '',
    staleTime: 10 * 60_000,
    refetchInterval: 30 * 60_000,
    retry: false,
  });

const useAppRelease = (platform: string) => useQuery(appReleaseQuery(platform));

/** What the service says of the installed version. Without an answer it may go on selling. */
export function useAppUpdateGate() {
  const { data: release } = useAppRelease('android');
  return {
    verdict: releaseVerdict(appVersion.installed, release),
    downloadUrl: release?.downloadUrl || null,
  };
}
