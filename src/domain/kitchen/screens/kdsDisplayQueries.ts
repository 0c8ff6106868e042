import {
  mutationOptions,
  queryOptions,
  skipToken,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient, getAppOrigin } from '@/core/api/apiClient';
import { publicApiClient } from '@/core/api/publicClient';
import { kdsKeys } from '@/core/cache/queryKeys';
import { refreshOnSuccess } from '@/core/cache/refresh';
import { KDS_POLL_INTERVAL_MS } from '@/core/config/constants';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { kdsScreenPath } from './kdsScreenQueries';
import type { KdsCustomerBoard, KdsDisplayBranding, KdsDisplayLink } from './types';

const BRANDING_FRESH_MS = 10 * 60_000;
const BRANDING_RETRY_MS = 30_000;

type TokenAnswer = { token: string };

async function fetchToken(screenId: string, signal?: AbortSignal) {
  const path = kdsScreenPath(screenId, '/display-token');
  const { token } = await apiClient.get(path, { signal }).json<TokenAnswer>();
  return token;
}

const displayTokenQuery = (screenId: string) =>
  queryOptions({
    queryKey: kdsKeys.displayToken(screenId),
    queryFn: screenId ? ({ signal }) => fetchToken(screenId, signal) : skipToken,
    // It holds until the link is renewed, of which nobody here hears while no display is open.
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
    refetchInterval: ({ state }) => state.data === undefined && KDS_POLL_INTERVAL_MS,
  });

/** For the display inside the app, which needs no link. Asks until it gets one. */
export const useKdsDisplayToken = (screenId: string) => useQuery(displayTokenQuery(screenId));

const displayLinkMutation = mutationOptions({
  mutationFn: (screenId: string) => linkWith(screenId, () => fetchToken(screenId)),
});

export const useKdsDisplayLink = () => useMutation(displayLinkMutation);

const rotateMutation = (branchId: string) =>
  mutationOptions({
    mutationFn: (screenId: string) => linkWith(screenId, () => rotateToken(screenId)),
    onSuccess: refreshOnSuccess(kdsKeys.screens(branchId)),
  });

async function rotateToken(screenId: string) {
  // Nobody knows the link of a renewal whose answer was lost, and renewing again does no harm.
  const { token } = await sendAgainIfInDoubt(() =>
    apiClient.post(kdsScreenPath(screenId, '/display-token/rotate')).json<TokenAnswer>(),
  );
  return token;
}

/** Gives the station a new link: the earlier ones stop working. */
export const useRotateKdsDisplayLink = (branchId: string) => useMutation(rotateMutation(branchId));

/** Asks for no token that it couldn't build a link with: a renewed one would have closed the displays. */
async function linkWith(
  screenId: string,
  getToken: () => Promise<string>,
): Promise<KdsDisplayLink> {
  const origin = getAppOrigin().replace(/\/$/, '');
  if (!origin) {
    throw new Error('No se pudo armar el link del display (origen web no configurado).');
  }
  const token = await getToken();
  return { token, url: `${origin}/kds-display/${screenId}?t=${encodeURIComponent(token)}` };
}

/** Answers whoever holds the station's display token, signed in or not. */
const publicRead = <Answer>(screenId: string, token: string, what: string) =>
  screenId && token
    ? ({ signal }: { signal: AbortSignal }) =>
        publicApiClient
          .get(`kds-public/screens/${encodeURIComponent(screenId)}/${what}`, {
            searchParams: { t: token },
            signal,
          })
          .json<Answer>()
    : skipToken;

const brandingQuery = (screenId: string, token: string) =>
  queryOptions({
    queryKey: kdsKeys.displayBranding(screenId),
    queryFn: publicRead<KdsDisplayBranding>(screenId, token, 'branding'),
    staleTime: BRANDING_FRESH_MS,
    retry: 1,
    // Nobody touches the display, also when the business gets another logo.
    refetchInterval: ({ state }) =>
      state.status === 'error' ? BRANDING_RETRY_MS : BRANDING_FRESH_MS,
  });

export const useKdsPublicBranding = (screenId: string, token: string) =>
  useQuery(brandingQuery(screenId, token));

const customerBoardQuery = (screenId: string, token: string) =>
  queryOptions({
    queryKey: kdsKeys.customerBoard(screenId),
    queryFn: publicRead<KdsCustomerBoard>(screenId, token, 'customer-board'),
    staleTime: 0,
    retry: 1,
  });

export const useKdsPublicCustomerBoard = (
  screenId: string,
  token: string,
  { refetchInterval = KDS_POLL_INTERVAL_MS }: { refetchInterval?: number | false } = {},
) => useQuery({ ...customerBoardQuery(screenId, token), refetchInterval });

/* The rest of what the service offers here. No screen uses it yet. */

export const useKdsPublicReadyOrders = (screenId: string, token: string) =>
  useQuery({
    queryKey: [...kdsKeys.ready(screenId), 'public'],
    queryFn: publicRead<unknown>(screenId, token, 'ready'),
    staleTime: 0,
    retry: 1,
    refetchInterval: KDS_POLL_INTERVAL_MS,
  });
