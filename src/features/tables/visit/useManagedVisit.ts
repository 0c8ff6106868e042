/*
 * Reads the visit of a table and closes or reopens its account, tied to the active branch
 * throughout. The query tells three outcomes apart: a visit, null for none, and an error when the
 * state is not known. A transition is sent as a step whose effect can be checked by reading the
 * visit again, and afterwards the queries under the table keys are invalidated, which brings the
 * new status and version.
 */
import { queryOptions, skipToken, useMutation, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { errorDetails } from '@/core/api/apiError';
import { tableKeys } from '@/core/cache/queryKeys';
import { failureOf } from '@/core/errors/failure';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { waitForReading } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';

/**
 * In milliseconds. A visit read less than 5 seconds ago is not read again just because a component
 * mounts; the poll asks every 15 seconds regardless.
 */
const FRESH_MS = 5000;
const POLL_MS = 15_000;

const UNVERIFIED = 'No se pudo verificar la visita de la mesa.';
const BRANCH_CHANGED = 'La sucursal cambió. Actualiza la mesa.';
const OUTDATED = 'Actualiza la mesa antes de continuar.';

/** What a party orders at its table, with one account for all of it. */
export type ManagedVisit = {
  account?: VisitAccount | null;
  /** Its orders. */
  rounds: unknown[];
  /** What was open at the table before. */
  legacyOpenOrders: number;
};

type VisitAccount = {
  /** "CLOSING" while the party pays. */
  status: string;
  settlementInProgress: boolean;
  /**
   * Sent back untouched as expectedVersion and never looked into here.
   */
  version: unknown;
};

type VisitTransition = { action: 'close' | 'reopen'; expectedVersion: unknown };

/**
 * Encoded, so that a slash or a question mark in the id cannot change the path.
 */
const accountPath = (tableId: string) => `dining-tables/${encodeURIComponent(tableId)}/account`;

/**
 * Reads the store at the moment of the call and not at the last render, so it notices a branch
 * that changed during a request. Null never counts as active.
 */
const isActiveBranch = (branchId: string | null) =>
  branchId !== null && useCurrentUserStore.getState().activeBranchId === branchId;

/** Null without a visit, and where the branch keeps none. */
async function loadVisit(branchId: string, tableId: string, signal?: AbortSignal) {
  // With throwHttpErrors off, a 404 or 409 comes back as an ordinary response and can be told
  // apart by its status; a failed connection still throws.
  const response = await apiClient.get(accountPath(tableId), { signal, throwHttpErrors: false });
  if (response.status === 404) return null;
  if (response.status === 409) {
    // A body that is not JSON becomes null, so a parsing error does not take the place of the
    // refusal.
    const { errorCode, message } = errorDetails(await response.json().catch(() => null));
    if (errorCode === 'TABLE_ACCOUNTS_DISABLED') return null;
    throw new Error(message ?? UNVERIFIED);
  }
  if (!response.ok) throw new Error(UNVERIFIED);
  const visit = await response.json<ManagedVisit>();
  // The branch may have changed while the answer was on its way; it is then an error and not a
  // visit to act on.
  if (!isActiveBranch(branchId)) throw new Error(BRANCH_CHANGED);
  return visit;
}

/**
 * Without permission or a branch, skipToken keeps the query from running. With retry off, one
 * failed read is an error at once, and the next poll asks again. The branch is part of the key, so
 * two branches never share an entry.
 */
const visitQuery = (branchId: string | null, tableId: string, enabled: boolean) =>
  queryOptions({
    queryKey: [...tableKeys.visits(), branchId, tableId],
    queryFn: enabled && branchId ? ({ signal }) => loadVisit(branchId, tableId, signal) : skipToken,
    staleTime: FRESH_MS,
    refetchInterval: POLL_MS,
    retry: false,
  });

export function useManagedVisit(tableId: string, enabled: boolean) {
  const branchId = useCurrentBranchId();
  const query = useQuery(visitQuery(branchId, tableId, enabled));
  const transition = useMutation({
    async mutationFn({ action, expectedVersion }: VisitTransition) {
      // The branch of the last render may no longer be the active one at the press; nothing is
      // sent then.
      if (!enabled || !branchId || !isActiveBranch(branchId)) throw new Error(OUTDATED);
      const json = { expectedVersion };
      // read and isDone let the effect be judged by a new reading of the visit and not only by the
      // answer to the post.
      await takeStep({
        send: () => apiClient.post(`${accountPath(tableId)}/${action}`, { json }).json(),
        read: async () => ({ visit: await loadVisit(branchId, tableId) }),
        isDone: ({ visit }) => isAfter(action, visit),
      });
    },
    onError: (error) => addToast({ ...failureOf(error), color: 'warning' }),
    // Until the new version is there, another press would only be refused.
    onSettled: (_answer, error, _input, _before, { client }) =>
      waitForReading(error, client.invalidateQueries({ queryKey: tableKeys.all })),
  });
  return { query, transition };
}

/** Whether the visit is as the action leaves it, whoever did it. */
function isAfter(action: VisitTransition['action'], visit: ManagedVisit | null) {
  // An account that is gone counts as closed, while reopening needs one that is there: a null
  // visit gives true for "close" and false for "reopen".
  const isClosing = visit?.account?.status === 'CLOSING';
  return action === 'close' ? isClosing || !visit?.account : Boolean(visit?.account) && !isClosing;
}
