import { hashKey, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { validate } from 'superstruct';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { readBranch, useBranch, useUpdateBranch } from '../branchQueries';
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
  const { week, isEdited, edit } = useWeekOver(stored);
  const meaning = openingHoursMeaning(week, stored);
  const hydrated = branch.data !== undefined;

  async function save() {
    try {
      const latest = await readBranch(client, branchId);
      const { exceptions } = parseOpeningHours(latest.openingHoursJson) ?? {};
      // A week that nobody touched here may have been changed elsewhere.
      const weekly = isEdited ? week : seedWeeklyFromBranch(latest.openingHoursJson);
      const openingHoursJson = { weekly, ...(exceptions && { exceptions }) };
      const timeZone = latest.timeZone || DEFAULT_TIME_ZONE;
      await update.mutateAsync({ id: branchId, input: { openingHoursJson, timeZone } });
    } catch (error) {
      showErrorToast(error);
      return false;
    }
    addToast({ title: 'Horario de atención guardado', color: 'success' });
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
    timeZone: branch.data?.timeZone || DEFAULT_TIME_ZONE,
    addWindow: (day: Day, template?: TimeWindow) =>
      edit((latest) => addWindow(latest, day, template)),
    removeWindow: (day: Day, index: number) => edit((latest) => removeWindow(latest, day, index)),
    setWindow: (day: Day, index: number, change: Partial<TimeWindow>) =>
      edit((latest) => setWindow(latest, day, index, change)),
    refetch: branch.refetch,
    isSaving,
    /** Answers whether the week is stored, or nobody has set one. */
    async handleSave(): Promise<boolean> {
      if (!hydrated || !canEdit) return false;
      if (meaning === 'sin-horario') return true;
      const [mistake] = validate({ weekly: week }, openingHoursSchema);
      if (mistake) {
        addToast({ title: 'Revisá el horario', description: mistake.message, color: 'warning' });
        return false;
      }
      return (await run(save)) ?? false;
    },
  };
}

/** Begins anew when the stored schedule changes, and at no other change of its branch. */
function useWeekOver(stored: unknown) {
  const version = hashKey([stored ?? null]);
  const [edited, setEdited] = useState<{ version: string; week: Week } | null>(null);
  const weekIn = (state: typeof edited) =>
    state?.version === version ? state.week : seedWeeklyFromBranch(stored);
  return {
    week: weekIn(edited),
    isEdited: edited?.version === version,
    edit: (next: (week: Week) => Week) =>
      setEdited((latest) => ({ version, week: next(weekIn(latest)) })),
  };
}
