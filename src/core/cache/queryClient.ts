import {
  focusManager,
  MutationCache,
  notifyManager,
  onlineManager,
  type Query,
  QueryCache,
  QueryClient,
  type QueryKey,
  type QueryState,
} from '@tanstack/react-query';
import { isTimeout } from '@/core/api/timeLimit';
import { lookAtClock, onClockSet, watchClock } from '@/core/dates/deviceClock';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { mayPassLater } from '@/core/errors/failedWrite';
import { appState } from '@/platform/appState';
import { network } from '@/platform/network';
import { dateAnew } from './dateAnew';
import {
  branchKeys,
  categoryKeys,
  menuKeys,
  OPTION_FAMILIES,
  paymentMethodKeys,
  productKeys,
  scannedCodeKeys,
  sessionKeys,
  tableKeys,
} from './queryKeys';
import { keepShownChanges } from './showChange';
import { untilCurrent } from './untilRead';

const MAX_RETRIES = 2;

/** `failureCount` leaves out the present failure. */
export const shouldRetryQuery = (failureCount: number, error: unknown) =>
  failureCount < MAX_RETRIES && mayPassLater(error);

/** What the service stumbles over each time would be asked for without a pause: it rests longer with each failure. */
const FAILURE_RESTS_MS = 10_000;
const LONGEST_REST_MS = 60_000;

const restOf = ({ errorUpdateCount }: QueryState) =>
  Math.min(errorUpdateCount * FAILURE_RESTS_MS, LONGEST_REST_MS);

/**
 * Once the service answers anything again, the screens in use get what they could not read meanwhile. A device may
 * start before the internet is there, and hears nothing of its return as long as the Wi-Fi stays.
 */
const mayBeReadNow = ({ state }: Query) =>
  state.status === 'error' &&
  state.fetchStatus === 'idle' &&
  mayPassLater(state.error) &&
  Math.abs(Date.now() - state.errorUpdatedAt) > restOf(state);

// By default screens hear of a write one timer later, and a second tap may come before that.
notifyManager.setScheduler(queueMicrotask);

class ClockedClient extends QueryClient {
  /** What a write goes by must not count as fresh because the clock was set back a moment ago. */
  override fetchQuery: QueryClient['fetchQuery'] = (options) => {
    lookAtClock();
    return super.fetchQuery(options);
  };
}

/** All server data that screens show. */
export const queryClient = new ClockedClient({
  queryCache: new QueryCache({
    onSuccess(_answer, query) {
      keepShownChanges(queryClient, query);
      void queryClient.refetchQueries({ type: 'active', predicate: mayBeReadNow });
    },
  }),
  mutationCache: new MutationCache({ onError: noticeOtherState }),
  defaultOptions: {
    queries: {
      staleTime: 60_000,
      gcTime: 30 * 60_000,
      refetchOnWindowFocus: false,
      retry: shouldRetryQuery,
      networkMode: 'always',
      refetchOnReconnect: true,
      ...untilCurrent,
    },
    // By default the library keeps a write made offline and sends it minutes later.
    mutations: { networkMode: 'always' },
  },
});

onClockSet((change, undone) => dateAnew(queryClient, change, undone));

// From these a till sells without a network, however long ago a screen has shown them.
for (const queryKey of [
  productKeys.list({ isActive: true, all: true }),
  scannedCodeKeys.all,
  categoryKeys.list(),
  menuKeys.all,
  paymentMethodKeys.all,
  ...OPTION_FAMILIES,
]) {
  queryClient.setQueryDefaults(queryKey, { gcTime: Number.POSITIVE_INFINITY });
}

/** Refusals by which the server tells that what the app knows is no longer so. */
const OUTDATED_BY = new Map<string | undefined, QueryKey>([
  // A colleague closed it while the live link was down.
  ['POS_SESSION_NOT_OPEN', sessionKeys.all],
  // Somebody deleted the branch that this device works in.
  ['BRANCH_NOT_FOUND', branchKeys.all],
  // Nobody should offer it to the next guest.
  ['PAYMENT_METHOD_NOT_ENABLED_FOR_BRANCH', paymentMethodKeys.all],
  // People are asked whether they join the account that a colleague has opened there.
  ['TABLE_ALREADY_OCCUPIED', tableKeys.allOpenOrders()],
]);

function noticeOtherState(error: unknown) {
  const queryKey = OUTDATED_BY.get(extractErrorCode(error));
  if (queryKey) void queryClient.invalidateQueries({ queryKey });
}

/** For readings that a write waits for, and people with it: what is silent isn't asked once more. */
export const retryUnlessSilent = (failureCount: number, error: Error) =>
  !isTimeout(error) && shouldRetryQuery(failureCount, error);

/**
 * Lets the cache know when the app is in the foreground, where polling goes on, when the network is back, and when the
 * device's clock was set, so that the screens in use catch up.
 */
export function startQueryFocusSync(): () => void {
  focusManager.setFocused(appState.isActive());
  const stopFocus = appState.subscribe((isActive) => focusManager.setFocused(isActive));
  const stopNetwork = network.subscribe(({ isConnected }) =>
    onlineManager.setOnline(isConnected !== false),
  );
  const stopClock = watchClock();
  return () => {
    stopFocus();
    stopNetwork();
    stopClock();
  };
}
