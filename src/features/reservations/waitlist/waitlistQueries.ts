/*
 * Reads the waitlist and writes to it: adding guests, calling, seating and removing them. The
 * mutations share their endings, which show a toast and bring the reservation queries up to date.
 * Adding takes the most care, because a lost answer leaves open whether the guests are already in
 * the queue: it reads the waiting list first, lets createOnce weigh earlier attempts, and then
 * looks for doubles. Calling and seating hand takeStep both the write and a way to look up its
 * result.
 */
import {
  mutationOptions,
  type QueryClient,
  queryOptions,
  useMutation,
  useQuery,
} from '@tanstack/react-query';
import { apiClient, navigate } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { reservationKeys } from '@/core/cache/queryKeys';
import { refresh, refreshOnSuccess } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { keepBranchFor } from '@/core/session/changeBranch';
import { createOnce, type OpenForm } from '@/core/writes/createOnce';
import { deleteRecord } from '@/core/writes/deleteRecord';
import { holdsFields } from '@/core/writes/holdsFields';
import { readAgainIfInDoubt } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import {
  addedTo,
  readBeforeCreation,
  showCreationFailure,
  warnIfDoubled,
} from '@/domain/room/reservations/guestCreation';
import type { NewWaitlistEntry, WaitlistEntry, WaitlistStatus } from './types';

const PATH = 'reservations/waitlist';

// Colleagues at the door change it, and no live event tells of it.
const FRESH_MS = 10_000;
/**
 * The interval reads again whatever the stale time says; that one matters when a component mounts
 * or the app comes back into focus.
 */
const POLL_MS = 30_000;

type WaitlistFilters = { locationId?: string; status?: WaitlistStatus };

const readWaitlist = (filters: WaitlistFilters, signal?: AbortSignal) =>
  apiClient.get(PATH, { searchParams: listParams(filters), signal }).json<WaitlistEntry[]>();

const waitlistQuery = (filters: WaitlistFilters) =>
  queryOptions({
    queryKey: reservationKeys.waitlist(filters),
    // Passing the signal on lets the library abort a read that no component waits for any more,
    // such as one for a status just left.
    queryFn: ({ signal }) => readWaitlist(filters, signal),
    staleTime: FRESH_MS,
  });

/**
 * Out of view the expression is false, which switches the interval off.
 */
export const useWaitlist = (filters: WaitlistFilters = {}, isInView = true) =>
  useQuery({ ...waitlistQuery(filters), refetchInterval: isInView && POLL_MS });

const readAgain = readAgainIfInDoubt(reservationKeys.all);

const refreshAll = refreshOnSuccess(reservationKeys.all);

const endings = (
  done: string | AddToastOptions,
  showFailure: (error: unknown) => void = showErrorToast,
) => ({
  // `done` is spread after the colour, so an options object may replace it, while a plain string
  // becomes just the title.
  onSuccess(...answer: Parameters<typeof refreshAll>) {
    addToast({ color: 'success', ...(typeof done === 'string' ? { title: done } : done) });
    refreshAll(...answer);
  },
  // The user is told first, then the data is read again. The direct refresh is for failures in
  // which the write can't have been done; readAgain gets each failure and looks after those in
  // doubt.
  onError(...failure: Parameters<typeof readAgain>) {
    const [error, , , { client }] = failure;
    showFailure(error);
    // Where a colleague was faster, the row is still there.
    if (!mayBeDone(error)) refresh(client, reservationKeys.all);
    return readAgain(...failure);
  },
});

type Addition = { entry: NewWaitlistEntry; form: OpenForm };

/**
 * The order matters: the waiting list has to be read before the write, since afterwards a new
 * entry could not be told from an equal one that stood there already. Colleagues may enter equal
 * parties, so equal fields alone prove nothing.
 */
async function addEntry(client: QueryClient, { entry, form }: Addition) {
  const { locationId, ...party } = entry;
  // New guests start as WAITING, so this is the list in which an earlier attempt would turn up.
  const waiting = { locationId: entry.locationId, status: 'WAITING' } as const;
  const list = waitlistQuery(waiting);
  const known = await readBeforeCreation(client, list);
  const made = await createOnce<WaitlistEntry, NewWaitlistEntry>({
    client,
    list,
    input: entry,
    knownBy: ['customerName', 'partySize', 'customerPhone', 'notes'],
    create: (patience) => apiClient.post(PATH, { json: entry, ...patience }).json(),
    form,
    // An entry can't be changed, and whoever was typed since may be others.
    async change(left) {
      // The nulls come first, so a phone or note missing from the party is compared as null, while
      // given values replace them. If all fields hold, the entry left by the earlier attempt is
      // taken as this one.
      if (holdsFields(left, { customerPhone: null, notes: null, ...party })) return left;
      addToast({
        title: `${left.customerName} también quedó en la fila`,
        description: 'Si es el mismo grupo, tocá «Se fue» en una de las dos.',
        color: 'warning',
      });
      // Has the new party made beside the one left: after a failed "Roxas", adding "Rojas" ends
      // with both in the queue.
      return null;
    },
  });
  // Not awaited: the entry stands whatever this finds, and the second reading shouldn't hold up
  // the sheet.
  void warnIfDoubled({
    made,
    added: addedTo(known, () => readWaitlist(waiting)),
    input: party,
    tell: () =>
      addToast({
        title: `${entry.customerName} quedó dos veces en la fila`,
        description: 'Tocá «Se fue» en una de las dos.',
        color: 'warning',
      }),
  });
  return made;
}

const addMutation = mutationOptions({
  // The wrapper gets the promise of the whole addition, with the reading before the write, not
  // just that of the POST.
  mutationFn: (addition: Addition, { client }) => keepBranchFor(addEntry(client, addition)),
  ...endings('Agregado a la fila', (error) =>
    showCreationFailure(error, 'Puede que ya esté en la fila: revisala antes de repetir.'),
  ),
});

export const useAddToWaitlist = () => useMutation(addMutation);

/**
 * The keys are the last part of the URL, the values the status in which the entry stands once the
 * step is taken.
 */
const STEPS = { notify: 'NOTIFIED', seat: 'SEATED' } as const;

/** Two people at the door see the same queue, and one of them was faster. */
function showStepFailure(error: unknown) {
  // A 409 that brings an error code has a reason of its own and goes to the general toast. Only
  // one without a code is read as a colleague having been faster.
  const isOvertaken = httpStatusOf(error) === 409 && !extractErrorCode(error);
  if (!isOvertaken) return showErrorToast(error);
  addToast({
    title: 'La fila ya cambió',
    description: 'Alguien más avisó, sentó o sacó a este grupo.',
    color: 'warning',
  });
}

/**
 * Encoding keeps the id a single path segment, even if it holds a slash.
 */
const entryPath = (id: string) => `${PATH}/${encodeURIComponent(id)}`;

const stepMutation = (step: keyof typeof STEPS, done: string | AddToastOptions) =>
  mutationOptions({
    mutationFn: (id: string) =>
      takeStep({
        send: () => apiClient.post(`${entryPath(id)}/${step}`).json<unknown>(),
        // Finding the entry under the target status shows that the step was taken: after "seat" it
        // is looked for among the SEATED. No branch is named here, so the id alone decides.
        read: async () =>
          (await readWaitlist({ status: STEPS[step] })).find((entry) => entry.id === id),
      }),
    ...endings(done, showStepFailure),
  });

export const useNotifyWaitlistEntry = () => useMutation(stepMutation('notify', 'Cliente avisado'));

const SEATED: AddToastOptions = { title: 'Cliente sentado' };

/** The service gives them no table: until somebody does, a colleague seats others there. */
const SEATED_SOMEWHERE: AddToastOptions = {
  ...SEATED,
  timeout: 10_000,
  action: { label: 'Elegir mesa', onPress: () => navigate({ to: '/pos/tables' }) },
};

/**
 * The way to the tables is offered only to those who may create an order; others get the plain
 * notice.
 */
export const useSeatWaitlistEntry = () =>
  useMutation(stepMutation('seat', useCan('POS_CREATE_ORDER') ? SEATED_SOMEWHERE : SEATED));

/**
 * There is no target status to look up as with the steps, so deleteRecord does the work. A
 * colleague who was faster is told of in the same words.
 */
const removeMutation = mutationOptions({
  mutationFn: (id: string) => deleteRecord(entryPath(id)),
  ...endings('Quitado de la fila', showStepFailure),
});

export const useRemoveFromWaitlist = () => useMutation(removeMutation);
