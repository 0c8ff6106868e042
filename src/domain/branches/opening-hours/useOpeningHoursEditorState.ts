/*
 * Keeps the edits to a branch's weekly hours apart from the stored ones and saves the two merged.
 * Only touched days are held in local state; the others keep following the branch query. Saving
 * checks the week first, then reads the branch again, lays the edited days over that fresh copy
 * and writes the whole document. The edits are dropped after the write succeeds, so a failed save
 * leaves them in place.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { validate } from 'superstruct';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { asOneWrite } from '@/core/writes/asOneWrite';
import { nameAmongBranches, readBranch, useBranch, useUpdateBranch } from '../branchQueries';
import { DEFAULT_TIME_ZONE } from '../timeZones';
import { openingHoursSchema, parseOpeningHours, type TimeWindow } from './openingHours';
import {
  addWindow,
  type Day,
  openingHoursMeaning,
  removeWindow,
  seedWeeklyFromBranch,
  setWindow,
  type Week,
} from './week';

export type OpeningHoursEditor = ReturnType<typeof useOpeningHoursEditorState>;

/** The week of a branch while somebody edits it. `branchId` is empty while there is none. */
export function useOpeningHoursEditorState(branchId: string) {
  const client = useQueryClient();
  const canEdit = useCanAt(branchId, PERMISSIONS.BRANCH_EDIT);
  const branch = useBranch(branchId);
  const update = useUpdateBranch();
  const { run, isRunning: isSaving } = useOneAtATime();

  const stored = branch.data?.openingHoursJson;
  const { week, weekOver, isChanged, edit, forget } = useWeekOver(stored);
  // Takes the week with its edits but the document as stored, so adding a first window changes the
  // meaning at once, and removing it again brings back the earlier one.
  const meaning = openingHoursMeaning(week, stored);
  const hydrated = branch.data !== undefined;

  async function saveWeek() {
    const latest = await readBranch(client, branchId);
    // Exceptions can't be edited here, but the document is written whole, so they are copied over
    // or the save would erase them.
    const { exceptions } = parseOpeningHours(latest.openingHoursJson) ?? {};
    // A colleague may have changed the other days since.
    const weekly = weekOver(latest.openingHoursJson);
    const openingHoursJson = { weekly, ...(exceptions && { exceptions }) };
    const timeZone = latest.timeZone || DEFAULT_TIME_ZONE;
    await update.mutateAsync({ id: branchId, input: { openingHoursJson, timeZone } });
    // Must come after the awaited update: if that throws, the edits are still there for another
    // try.
    forget();
  }

  // Turns a failure into a toast and false, so callers get an answer and not an exception.
  async function save() {
    try {
      await asOneWrite(saveWeek);
    } catch (error) {
      showErrorToast(error);
      return false;
    }
    const description = nameAmongBranches(client, branchId);
    addToast({ title: 'Horario de atención guardado', description, color: 'success' });
    return true;
  }

  return {
    canEdit,
    isLoading: branch.isLoading,
    isError: branch.isLoadingError,
    hasBranch: Boolean(branchId),
    hydrated,
    meaning,
    weekly: week,
    isChanged,
    timeZone: branch.data?.timeZone || DEFAULT_TIME_ZONE,
    addWindow: (day: Day, template?: TimeWindow) =>
      edit(day, (latest) => addWindow(latest, day, template)),
    removeWindow: (day: Day, index: number) =>
      edit(day, (latest) => removeWindow(latest, day, index)),
    setWindow: (day: Day, index: number, change: Partial<TimeWindow>) =>
      edit(day, (latest) => setWindow(latest, day, index, change)),
    refetch: branch.refetch,
    isSaving,
    /** Answers whether the week is stored, or nobody has set one. */
    async handleSave(): Promise<boolean> {
      // Before the branch has loaded, the week looks empty only because nothing is known yet.
      if (!hydrated || !canEdit) return false;
      // Nothing is stored and no window was added, so there is nothing to write. Storing the empty
      // week would turn its meaning into "cerrada-siempre".
      if (meaning === 'sin-horario') return true;
      // Needed because the fields keep half-typed times such as "9:00" in the week.
      const [mistake] = validate({ weekly: week }, openingHoursSchema);
      if (mistake) {
        // The error's own message begins with the path to the field.
        const description = mistake.failures()[0]?.message;
        addToast({ title: 'Revisá el horario', description, color: 'warning' });
        return false;
      }
      return (await run(save)) ?? false;
    },
  };
}

/** Whose days follow what is stored, but for those that were edited. */
function useWeekOver(stored: unknown) {
  // Holds a key for each touched day. A day put back to its stored hours by hand still counts as
  // changed.
  const [edited, setEdited] = useState<Partial<Week>>({});
  // Edited days come last and win. If Friday was edited and a colleague has since stored a new
  // Monday, the result has the new Monday and the edited Friday.
  const weekOver = (latest: unknown, days = edited) => ({
    ...seedWeeklyFromBranch(latest),
    ...days,
  });
  return {
    week: weekOver(stored),
    weekOver,
    isChanged: Object.keys(edited).length > 0,
    // Starts from the latest edits, so two changes in a row build on each other. Only the one day
    // is taken from the new week; keeping all seven would overwrite what colleagues stored for the
    // rest.
    edit: (day: Day, next: (week: Week) => Week) =>
      setEdited((days) => ({ ...days, [day]: next(weekOver(stored, days))[day] })),
    forget: () => setEdited({}),
  };
}
