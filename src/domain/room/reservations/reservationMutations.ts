/*
 * Wraps the writes on reservations in React Query hooks: creating, changing, moving through
 * statuses, seating, charging and saving settings. A mutation pairs a function that sends with the
 * handlers from endings, which refresh the given cache families on success and deal with the error
 * otherwise. Creation, steps and charges also bring a way to read the server's data, so that a
 * write whose answer got lost can still be recognised. The creation hooks share one map of
 * unanswered attempts, which lasts as long as the module and is emptied by form and guest when a
 * creation succeeds.
 */
import {
  hashKey,
  mutationOptions,
  type QueryClient,
  type QueryKey,
  useMutation,
} from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { listParams } from '@/core/cache/listParams';
import { branchKeys, orderKeys, reservationKeys, tableKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { changeFields } from '@/core/writes/changeFields';
import { createOnce, formOf, type OpenForm } from '@/core/writes/createOnce';
import { holdsFields } from '@/core/writes/holdsFields';
import { readAgainIfInDoubt } from '@/core/writes/inDoubt';
import { sendOnce } from '@/core/writes/sendOnce';
import { takeStep } from '@/core/writes/takeStep';
import { useCreation } from '@/core/writes/useCreation';
import { refuseTakenTable } from '../tables/refuseTakenTable';
import { addedTo, readBeforeCreation, showCreationFailure, warnIfDoubled } from './guestCreation';
import { esReservaViva } from './reservationDays';
import {
  fetchReservation,
  fetchReservationsInRange,
  reservationPath,
  reservationsInRangeQuery,
} from './reservationQueries';
import { showSeatingFailure } from './showSeatingFailure';
import { tellOfSecondReservation } from './tellOfSecondReservation';
import type { Reservation, ReservationSettings, ReservationStatus } from './types';

type Context = { client: QueryClient };

/** How a write ends that changes these families. A failed one says why, and may have been done. */
function endings(
  families: readonly QueryKey[],
  showFailure: (error: unknown) => void = showErrorToast,
) {
  const readAgain = readAgainIfInDoubt(...families);
  return {
    // The refresh isn't returned, so the mutation settles without waiting for it.
    onSuccess(_answer: unknown, _input: unknown, _before: unknown, { client }: Context) {
      refresh(client, ...families);
    },
    onError(error: unknown, input: unknown, before: unknown, context: Context) {
      showFailure(error);
      // Where a colleague was faster, the screen still offers what can't be done any more.
      if (httpStatusOf(error) === 409) refresh(context.client, ...families);
      // React Query waits for a promise returned here, so the mutation would stay pending until
      // this reading ends. The message above is shown before that.
      return readAgain(error, input, before, context);
    },
  };
}

const reservationEndings = endings([reservationKeys.all]);

type ReservationInput = Pick<Reservation, 'customerName' | 'partySize' | 'startAt' | 'endAt'> & {
  customerPhone?: string;
  notes?: string;
  tableId?: string;
};

const createMutation = mutationOptions({
  // The form comes from the mutation's meta. It is what ties a second press to the first, even
  // when name and time were edited in between.
  mutationFn: (reservation: ReservationInput, { client, meta }) =>
    keepBranchFor(createReservation(client, reservation, formOf(meta))),
  ...endings([reservationKeys.all], (error) =>
    showCreationFailure(
      error,
      'Puede que la reserva ya esté hecha: revisá la lista antes de repetir.',
    ),
  ),
});

/**
 * What was added at the times of reservations that nobody has heard of, by their form, and by branch and guest:
 * people try again at another time, or with more guests.
 */
const unheard = new Map<OpenForm | string, (() => Promise<Reservation[]>)[]>();

async function createReservation(
  client: QueryClient,
  reservation: ReservationInput,
  form: OpenForm = {},
) {
  const { startAt, endAt, customerName, customerPhone } = reservation;
  const range = { dateFrom: startAt, dateTo: endAt };
  // The branch is part of the key, so that an Ana at one branch isn't mixed up with an Ana at
  // another. Time, phone and party size are left out, since they may differ at the next try.
  const party = hashKey([useCurrentUserStore.getState().activeBranchId, customerName]);
  const sameTime = reservationsInRangeQuery(range);
  // This has to be read before anything is sent: rows that turn up later are told from the ones
  // known here.
  const known = await readBeforeCreation(client, sameTime);
  // Attempts of the same form go first, as they are found even after the name was corrected. A new
  // form finds them by branch and guest. After a lost try at 20:00 and another at 22:00 the list
  // has two readers, one for the range of either try.
  const attempts = [
    ...(unheard.get(form) ?? unheard.get(party) ?? []),
    addedTo(known, async () => {
      const rows = await fetchReservationsInRange(range);
      return rows.filter((row) => row.customerName === customerName);
    }),
  ];
  const made = await createOnce<Reservation, ReservationInput>({
    client,
    list: sameTime,
    input: reservation,
    knownBy: ['customerName', 'partySize', 'tableId'],
    create: (patience) => apiClient.post('reservations', { json: reservation, ...patience }).json(),
    async change(left) {
      // Phone and notes start as null, so that a value the earlier try had and this one lacks is
      // removed. A missing table gets no such default and stays as it is.
      const wanted = { customerPhone: null, notes: null, ...reservation };
      if (holdsFields(left, wanted)) return left;
      // Whoever was typed since may be somebody else. People then hear of both.
      const isSameGuest =
        left.customerName === customerName ||
        (customerPhone !== undefined && left.customerPhone === customerPhone);
      // Name or phone is enough. "Inés" corrected to "Inés Rojas" with the same phone changes the
      // earlier reservation, while another name with another phone gives null and leaves it alone.
      return isSameGuest ? changeReservation(left.id, wanted) : null;
    },
    form,
  }).catch((error) => {
    // Both keys get the same list, so that either the form or the guest leads to it. An error that
    // rules out a reservation leaves the map as it was.
    if (mayBeDone(error)) for (const key of [form, party]) unheard.set(key, attempts);
    throw error;
  });
  // The local attempts outlive this and still serve the check for doubles below.
  for (const key of [form, party]) unheard.delete(key);
  // Not awaited: the form gets its reservation at once, and a warning may follow later.
  void warnIfDoubled({
    made,
    // Reads again for the earlier tries too, as their reservations may lie at other times than the
    // new one. Cancelled ones and no-shows don't count as doubles.
    async added() {
      const rows = await Promise.all(attempts.map((read) => read()));
      return rows.flat().filter(({ status }) => esReservaViva(status));
    },
    tell: (other) => tellOfSecondReservation(made, other),
  });
  return made;
}

export const useCreateReservation = () => useCreation(createMutation);

/** What is left out stays as it is. Null removes a phone or notes. */
type ReservationPatch = Partial<
  Pick<
    Reservation,
    'customerName' | 'customerPhone' | 'partySize' | 'startAt' | 'endAt' | 'notes' | 'tableId'
  >
>;

/** Others have the table of the reservation at its new time. */
export const isTableReserved = (error: unknown) =>
  extractErrorCode(error) === 'RESERVATION_CONFLICT';

/**
 * Shared by the edit form and by a creation that corrects its own earlier try.
 */
const changeReservation = (id: string, changes: ReservationPatch) =>
  changeFields<Reservation>(reservationPath(id), changes);

const updateMutation = (id: string) =>
  mutationOptions({
    mutationFn: (changes: ReservationPatch) => changeReservation(id, changes),
    ...endings([reservationKeys.all], (error) => {
      // At another table there may be room: the form asks, or tells of it.
      if (!isTableReserved(error)) showErrorToast(error);
    }),
  });

export const useUpdateReservation = (id: string) => useMutation(updateMutation(id));

type Done = {
  /** The reservation, as far as the answer tells. */
  now: Partial<Reservation>;
  /** Whether the service has confirmed it. Otherwise it may as well be what a colleague did meanwhile. */
  isConfirmed: boolean;
};

/**
 * What differs between the steps: the request, and how a reservation that is read back shows that
 * the step was taken.
 */
type ReservationStep = {
  id: string;
  send: () => Promise<Partial<Reservation>>;
  isDone: (now: Reservation) => boolean;
};

const takeReservationStep = ({ id, send, isDone }: ReservationStep) =>
  takeStep<Done, Done & { now: Reservation }>({
    send: async () => ({ now: await send(), isConfirmed: true }),
    read: async () => ({ now: await fetchReservation(id), isConfirmed: false }),
    isDone: ({ now }) => isDone(now),
  });

/**
 * The keys are the last part of the request's path, the values the status that proves the step.
 * For 'no-show' a reservation read back as NO_SHOW counts as done.
 */
const STEPS = {
  confirm: 'CONFIRMED',
  cancel: 'CANCELLED',
  'no-show': 'NO_SHOW',
} as const satisfies Record<string, ReservationStatus>;

const stepMutation = (step: keyof typeof STEPS) =>
  mutationOptions({
    mutationFn: (id: string) =>
      takeReservationStep({
        id,
        send: () => apiClient.post(reservationPath(id, step)).json(),
        isDone: ({ status }) => status === STEPS[step],
      }),
    ...reservationEndings,
  });

export const useConfirmReservation = () => useMutation(stepMutation('confirm'));

export const useCancelReservation = () => useMutation(stepMutation('cancel'));

export const useNoShowReservation = () => useMutation(stepMutation('no-show'));

type CheckIn = {
  id: string;
  /** Needed by a reservation that has no table yet. */
  tableId?: string | null;
  waiterId?: string;
  /** Whoever seems to sit there has left, or is this party. */
  isOwnTable?: boolean;
};

async function seatParty(client: QueryClient, { id, tableId, waiterId, isOwnTable }: CheckIn) {
  // Awaited before the request, so that a refusal here keeps the check-in from being sent. A
  // reservation that keeps its own table skips this.
  if (tableId) await refuseTakenTable(client, tableId, isOwnTable);
  return apiClient
    .post(reservationPath(id, 'check-in'), { json: listParams({ tableId, waiterId }) })
    .json<Partial<Reservation>>();
}

/**
 * Seating also changes tables and orders, so their families are refreshed along with the
 * reservations.
 */
const checkInMutation = mutationOptions({
  mutationFn: (party: CheckIn, { client }) =>
    takeReservationStep({
      id: party.id,
      send: () => seatParty(client, party),
      // SEATED alone isn't enough once a table was chosen: with table 6 asked for, a party that a
      // colleague sat at table 4 is not this check-in.
      isDone: ({ status, tableId }) =>
        status === 'SEATED' && (!party.tableId || tableId === party.tableId),
    }),
  ...endings([reservationKeys.all, tableKeys.all, orderKeys.all], showSeatingFailure),
});

/** Seats the party: the server opens an order at its table. */
export const useCheckInReservation = () => useMutation(checkInMutation);

type Charge = {
  id: string;
  /** In pesos. */
  amount: number;
  reference?: string;
};

/**
 * The keys are the last part of the request's path. The fields say where a reservation shows the
 * charge and its amount, and the name opens a Spanish sentence.
 */
const CHARGES = {
  'charge-deposit': {
    chargedAt: 'depositChargedAt',
    charged: 'depositAmount',
    name: 'El depósito',
  },
  'charge-no-show-fee': {
    chargedAt: 'noShowFeeChargedAt',
    charged: 'noShowFeeAmount',
    name: 'El cargo por no-show',
  },
} as const;

function recordCharge(charge: keyof typeof CHARGES, { id, amount, reference }: Charge) {
  const { chargedAt, charged, name } = CHARGES[charge];
  // An empty reference becomes undefined, which JSON leaves out.
  const json = { amount, reference: reference || undefined };
  // The target joins charge and reservation, so a deposit and a no-show fee for the same guest are
  // kept apart. The amount tells one attempt from another.
  return sendOnce<Done, boolean>({
    target: `${charge} ${id}`,
    attempt: String(amount),
    doneText: `${name} de ${formatCLP(amount)}, que quedó sin respuesta, ya figura registrado.`,
    isUnique: true,
    look: async () => Boolean((await fetchReservation(id))[chargedAt]),
    async find(wasCharged) {
      // The amount is compared as a number, since it may come as text: "30000.00" matches a charge
      // of 30000, while "12500.00" is somebody else's.
      const now = await fetchReservation(id);
      // Money that was recorded before the first request is another payment.
      const isDone = !wasCharged && Boolean(now[chargedAt]) && Number(now[charged]) === amount;
      return isDone ? { now, isConfirmed: false } : null;
    },
    send: async (patience) => ({
      now: await apiClient.post(reservationPath(id, charge), { json, ...patience }).json(),
      isConfirmed: true,
    }),
    // A 409 can be the server's reply to a repeat of a charge it has already recorded, so it needs
    // a closer look before it counts as a refusal.
    isEcho: (error) => httpStatusOf(error) === 409,
  });
}

const chargeMutation = (charge: keyof typeof CHARGES) =>
  mutationOptions({
    mutationFn: (input: Charge) => recordCharge(charge, input),
    ...reservationEndings,
  });

/** Records money that was taken in some other way. */
export const useChargeDeposit = () => useMutation(chargeMutation('charge-deposit'));

export const useChargeNoShowFee = () => useMutation(chargeMutation('charge-no-show-fee'));

type AvailabilitySettings = Pick<ReservationSettings, 'reservationsEnabled' | 'waitlistEnabled'> &
  Partial<
    Pick<
      ReservationSettings,
      'reservationLeadTimeMinutes' | 'reservationSlotDurationMinutes' | 'maxReservationPartySize'
    >
  >;

type ReservationPolicy = {
  reservationDepositRequired: boolean;
  /** Null removes an amount. */
  reservationDepositAmount: number | null;
  reservationNoShowFeeAmount: number | null;
  reservationCancellationWindowHours?: number;
};

/**
 * The compiler doesn't tie the section to the type of the changes. The hooks below have to pair
 * them correctly.
 */
const settingsMutation = <Changes extends AvailabilitySettings | ReservationPolicy>(
  section: 'availability' | 'policy',
) =>
  mutationOptions({
    mutationFn: (changes: Changes) =>
      changeFields(`reservations/settings/${section}`, changes, {
        // Both sections are written at their own path but read from this one, which answers for
        // the settings as a whole.
        read: () => apiClient.get('reservations/settings').json(),
      }),
    // The branch's own settings also say whether it takes reservations.
    ...endings([reservationKeys.all, branchKeys.all]),
  });

export const useUpdateReservationAvailability = () =>
  useMutation(settingsMutation<AvailabilitySettings>('availability'));

export const useUpdateReservationPolicy = () =>
  useMutation(settingsMutation<ReservationPolicy>('policy'));
