/*
 * Carries out the steps of a reservation and what follows them: a notice, then leaving the page
 * or, after confirming, reading the reservation again. Each step passes through `take`, so they
 * share one runner and one pending flag. Check-in has a path of its own inside it, since a table
 * may turn out to be occupied, and some failures lead to the choice of another table instead of
 * ending there.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { reservationKeys } from '@/core/cache/queryKeys';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { paidDepositText } from '@/domain/room/reservations/paidDepositText';
import {
  useCancelReservation,
  useCheckInReservation,
  useConfirmReservation,
  useNoShowReservation,
} from '@/domain/room/reservations/reservationMutations';
import type { Reservation } from '@/domain/room/reservations/types';
import { MayBeTaken } from '@/domain/room/tables/refuseTakenTable';
import { useTables } from '@/domain/room/tables/tableQueries';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { askWhoSits } from './askWhoSits';
import { cancelledNotice } from './cancelledNotice';

/** A colleague has just taken it from the party, or others still sit there. */
const NEEDS_TABLE: readonly unknown[] = [
  'RESERVATION_TABLE_REQUIRED',
  'TABLE_ALREADY_OCCUPIED',
  'TABLE_NOT_IN_BRANCH',
];

/**
 * `take` also accepts a function that returns this, for a notice that depends on what the write
 * answered.
 */
type Success = Pick<AddToastOptions, 'title' | 'description' | 'color'>;

/** The steps of a reservation, one at a time. Each failure is told by its write. */
export function useReservationActions(reservation: Reservation) {
  const { id, customerName, tableId: ownTableId } = reservation;
  const client = useQueryClient();
  const leavePage = useLeavePage();
  const { run, isRunning } = useOneAtATime();
  const [isChoosingTable, setChoosingTable] = useState(false);
  // Until the list is there, `tables` is undefined, and `checkIn` doesn't take the party's table
  // for gone.
  const { data: tables } = useTables(ownTableId != null);
  const confirming = useConfirmReservation();
  const checkingIn = useCheckInReservation();
  const cancelling = useCancelReservation();
  const missing = useNoShowReservation();

  // The order matters: `goOn` may leave the page, so it runs last and only after a write that
  // succeeded. It is awaited inside the run, which keeps the buttons pending until it has
  // finished.
  async function take<Result>(
    write: () => Promise<Result>,
    success: Success | ((result: Result) => Success),
    goOn: () => unknown,
  ) {
    await run(async () => {
      let result: Result;
      try {
        result = await write();
      } catch (error) {
        // A 404 or one of the codes above opens the choice of a table; after any other failure the
        // page stays as it was.
        const isGone = httpStatusOf(error) === 404;
        if (isGone || NEEDS_TABLE.includes(extractErrorCode(error))) setChoosingTable(true);
        return;
      }
      const told = typeof success === 'function' ? success(result) : success;
      // The colour comes first so that a notice with its own colour replaces the green one.
      addToast({ color: 'success', ...told });
      await goOn();
    });
  }

  // Tries without a claim on the table first. Only if that fails with `MayBeTaken` is somebody
  // asked who sits there, and a yes repeats the write with `isOwnTable` set. A no, or any other
  // error, throws the first error on to `take`, so no success is told.
  async function seatAt(tableId: string) {
    try {
      await checkingIn.mutateAsync({ id, tableId });
    } catch (error) {
      const isOwnTable =
        error instanceof MayBeTaken && (await askWhoSits(error.table, customerName));
      if (!isOwnTable) throw error;
      await checkingIn.mutateAsync({ id, tableId, isOwnTable });
    }
  }

  // The choice of a table is closed first, so that it doesn't stay open over the page that
  // follows.
  function leave() {
    setChoosingTable(false);
    leavePage();
  }

  return {
    canSeat: useCan(PERMISSIONS.RESERVATION_SEAT),
    canConfirm: useCan(PERMISSIONS.RESERVATION_CONFIRM),
    canCancel: useCan(PERMISSIONS.RESERVATION_CANCEL),
    isPending: isRunning,
    /** The party has no table yet, or can't have its own: one of the free ones has to be chosen. */
    isChoosingTable,
    stopChoosingTable: () => setChoosingTable(false),
    checkIn(tableId: string | null) {
      // Undefined while the tables are unknown, which lets the check-in go on; true for an empty
      // list, since `every` holds for no tables at all.
      const isGone = tables?.every((table) => table.id !== tableId);
      if (!tableId || isGone) return setChoosingTable(true);
      const paid = paidDepositText(reservation);
      void take(
        () => seatAt(tableId),
        { title: 'Check-in realizado', description: `Orden POS abierta.${paid && ` ${paid}.`}` },
        leave,
      );
    },
    // The one step that stays on the page, so it has to wait for fresh data instead of leaving.
    confirmar: () =>
      void take(
        () => confirming.mutateAsync(id),
        { title: 'Reserva confirmada' },
        // Until the page shows it, the button would confirm once more.
        () => client.invalidateQueries({ queryKey: reservationKeys.detail(id) }),
      ),
    /** Until `freeHours` before the start, the deposit goes back. */
    cancelar: (freeHours?: number) =>
      void take(
        () => cancelling.mutateAsync(id),
        // The deposit may have been taken since the page was read.
        ({ now, isConfirmed }) =>
          cancelledNotice({ ...reservation, ...now }, { isConfirmed, freeHours }),
        leave,
      ),
    marcarNoShow: () =>
      void take(() => missing.mutateAsync(id), { title: 'Marcada como no vino' }, leave),
  };
}
