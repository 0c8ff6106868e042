/*
 * Talks to the service for shared designs: it lists, applies, submits, publishes, deletes and
 * moderates them. Reads are cached under the keys in `cpKeys`, and each change refreshes the lists
 * named beside it. Applying a design is the exception: it alters the website and not the lists, so
 * it refreshes the website's queries.
 */
import {
  infiniteQueryOptions,
  mutationOptions,
  type QueryKey,
  queryOptions,
  useInfiniteQuery,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import type { StorefrontPreset } from '@/domain/online-store/storefront/storefrontPreset';
import { twcKeys } from '@/domain/online-store/website/websiteQueries';

/** A design as it was published. What it holds is checked where it is shown. */
export type CommunityPresetVersion = { id: string; preset: unknown; createdAt: string };

const PATH = 'community-presets';
/**
 * Not sent with the request. It has to equal the length of a full page as the server delivers it;
 * with any other number the first page would be taken for the last.
 */
const PAGE_SIZE = 100;

/**
 * Query keys match by prefix, so refreshing `moderation` also reaches the pending list and the
 * moderators' official list, whose keys begin with it.
 */
export const cpKeys = {
  mine: [PATH, 'mine'],
  gallery: [PATH, 'gallery'],
  official: [PATH, 'official'],
  moderation: [PATH, 'moderation'],
} as const;

/**
 * Key and path are passed in because the public and the moderators' lists page alike but must not
 * share a cache entry.
 */
const officialQuery = (queryKey: QueryKey, path: string) =>
  infiniteQueryOptions({
    queryKey,
    // The initial '' is falsy, so the first request carries no `after`; later ones carry the id
    // that the previous page ended with.
    queryFn: ({ pageParam, signal }) =>
      apiClient
        .get(path, { searchParams: pageParam ? { after: pageParam } : {}, signal })
        .json<CommunityPresetVersion[]>(),
    initialPageParam: '',
    // A page of 100 hands on its last id, a page of 37 gives undefined and ends the list. When the
    // total is an exact multiple of 100, one more request brings an empty page and ends it.
    getNextPageParam: (page: CommunityPresetVersion[]) =>
      page.length === PAGE_SIZE ? page.at(-1)?.id : undefined,
    // Callers get one flat list, while the cache keeps the pages that paging needs.
    select: ({ pages }) => pages.flat(),
  });

/** The designs that the platform publishes; with `isModerating`, as its moderators see them. */
export const useOfficialPresets = (isModerating = false) =>
  useInfiniteQuery(
    isModerating
      ? officialQuery([...cpKeys.moderation, 'official'], `${PATH}/moderation/official`)
      : officialQuery(cpKeys.official, `${PATH}/official`),
  );

/**
 * Encoding keeps an id within one path segment: 'a/b' with 'apply' gives
 * 'community-presets/a%2Fb/apply'.
 */
const presetPath = (id: string, action?: string) =>
  `${PATH}/${encodeURIComponent(id)}${action ? `/${action}` : ''}`;

const applyMutation = mutationOptions({
  mutationFn: (versionId: string) =>
    sendAgainIfInDoubt(() => apiClient.post(presetPath(versionId, 'apply'))),
  // It counts as running until the website shows the design.
  onSuccess: (_answer, _versionId, _before, { client }) =>
    client.invalidateQueries({ queryKey: twcKeys.all }),
});

export const useApplyCommunityPreset = () => useMutation(applyMutation);

/* The rest of what the service offers here. No screen uses it yet. */

const presetsQuery = (queryKey: QueryKey, path: string) =>
  queryOptions({
    queryKey,
    // Typed as unknown, so whoever uses one of these lists has to check its shape first.
    queryFn: ({ signal }) => apiClient.get(`${PATH}/${path}`, { signal }).json<unknown>(),
  });

export const useMyPresets = () => useQuery(presetsQuery(cpKeys.mine, 'mine'));

export const useCommunityGallery = () => useQuery(presetsQuery(cpKeys.gallery, 'gallery'));

export const usePendingPresets = () =>
  useQuery(presetsQuery([...cpKeys.moderation, 'pending'], 'moderation/pending'));

const submitMutation = mutationOptions({
  mutationFn: (preset: StorefrontPreset) => apiClient.post(PATH, { json: { preset } }),
  onSuccess: refreshOnSuccess(cpKeys.mine),
});

export const useSubmitPreset = () => useMutation(submitMutation);

const publishMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.post(presetPath(id, 'publish')),
  onSuccess: refreshOnSuccess(cpKeys.mine),
});

export const usePublishPreset = () => useMutation(publishMutation);

const deleteMutation = mutationOptions({
  mutationFn: (id: string) => apiClient.delete(presetPath(id)),
  onSuccess: refreshOnSuccess(cpKeys.mine),
});

export const useDeletePreset = () => useMutation(deleteMutation);

/**
 * The official designs are cached under two keys, the public one and one below `moderation`, so
 * both are refreshed.
 */
const publishOfficialMutation = mutationOptions({
  mutationFn: (preset: StorefrontPreset) =>
    apiClient.post(`${PATH}/moderation/official`, { json: { preset } }),
  onSuccess: refreshOnSuccess(cpKeys.official, cpKeys.moderation),
});

export const usePublishOfficialPreset = () => useMutation(publishOfficialMutation);

type Verdict = { id: string; approve: boolean; rejectionReason?: string };

const moderateMutation = mutationOptions({
  // The id goes into the path and the rest becomes the body. An undefined `rejectionReason`
  // disappears when the body is turned into JSON.
  mutationFn: ({ id, ...verdict }: Verdict) =>
    apiClient.post(`${PATH}/moderation/${encodeURIComponent(id)}`, { json: verdict }),
  onSuccess: refreshOnSuccess(cpKeys.moderation, cpKeys.gallery),
});

export const useModeratePreset = () => useMutation(moderateMutation);
