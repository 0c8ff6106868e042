/*
 * Finds the open shift and break of the signed-in person among the latest shifts, and offers the
 * writes that change them. Each write goes through act, which lets one run at a time and turns its
 * outcome into a notice. Nothing is changed here by hand: the shift and break are worked out anew
 * from the query's data on each render.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useClockIn,
  useClockOut,
  useEndBreak,
  useLatestShifts,
  useStartBreak,
} from '@/domain/people/shifts/shiftQueries';
import { type BreakType, findOpenBreak, findOwnShift } from '@/domain/people/shifts/staffShift';
import { retryAllOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';

/** The signed-in person at the clock. */
export function useManageShifts() {
  const user = useCurrentUser();
  const activeBranchId = useCurrentBranchId();
  const canManage = useCan(PERMISSIONS.STAFF_SHIFT_MANAGE);
  const { data, isLoading, error } = useLatestShifts();
  const { run, isRunning } = useOneAtATime();
  const { mutateAsync: clockIn } = useClockIn();
  const { mutateAsync: clockOut } = useClockOut();
  const { mutateAsync: startBreak } = useStartBreak();
  const { mutateAsync: endBreak } = useEndBreak();

  // An empty list also stands for data that isn't there, which is why isKnown is returned beside
  // it.
  const shifts = data?.items ?? [];
  const activeShift = findOwnShift(shifts, user);
  const openBreak = findOpenBreak(activeShift);
  // Undefined without an open shift. isElsewhere needs both this and a current branch, so it is
  // false while either is missing.
  const workplace = activeShift?.locationId;
  // The next button appears where the last one was, also when a late answer brings the open shift.
  const hasJustChanged = useChangedJustNow([isRunning, activeShift?.id].join());

  // A failure ends here as a notice and isn't passed on, so callers needn't catch anything.
  // Without doneText a success stays quiet, as with breaks, where the panel itself changes.
  const act = (write: () => Promise<unknown>, doneText?: string) =>
    void run(async () => {
      try {
        await write();
        if (doneText) addToast({ title: doneText, color: 'success' });
      } catch (failure) {
        showErrorToast(failure);
      }
    });

  // The order counts: the sales are retried after the clock-in has succeeded, since before it they
  // could be refused again. If it fails, the retry isn't reached.
  const startAt = async (locationId: string) => {
    await clockIn({ locationId });
    // Their orders may have waited for that. Nobody waits for them to go out.
    void retryAllOfflineSales().catch(() => undefined);
  };

  return {
    activeShift,
    openBreak,
    isElsewhere: Boolean(workplace && activeBranchId && workplace !== activeBranchId),
    history: shifts.filter(({ status }) => status !== 'ACTIVE'),
    activeBranchId,
    canManage,
    isLoading,
    /** False after a failure, too: somebody may be at work without the app knowing. */
    isKnown: data !== undefined,
    error,
    isPending: isRunning || hasJustChanged,
    // A shift belongs to a branch, so without a current one nothing is sent and a notice asks for
    // it.
    clockIn() {
      if (activeBranchId) act(() => startAt(activeBranchId), 'Turno iniciado');
      else addToast({ title: 'Seleccioná una sucursal primero', color: 'warning' });
    },
    // Names no shift, whereas the breaks below send the id of the open one.
    clockOut: () => act(() => clockOut({}), 'Turno cerrado'),
    startBreak(type: BreakType) {
      if (activeShift) act(() => startBreak({ shiftId: activeShift.id, type }));
    },
    // The server is told both ids, so without an open shift and an open break this does nothing.
    endBreak() {
      if (!activeShift || !openBreak) return;
      act(() => endBreak({ shiftId: activeShift.id, breakId: openBreak.id }));
    },
  };
}
