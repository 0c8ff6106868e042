import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { useAddSchedule, useRemoveSchedule } from '@/domain/catalog/menus/menuQueries';
import type { MenuSchedule } from '@/domain/catalog/menus/types';
import { type NewSlot, parseScheduleForDays, slotKey } from './weeklySlots';

const MONDAY = 1;

/** A menu's weekly slots. Each is written the moment that it is added or removed. */
export function useMenuSchedules(menuId: string, listed: readonly MenuSchedule[]) {
  const { mutateAsync: add } = useAddSchedule(menuId);
  const { mutateAsync: remove, isPending: isRemoving } = useRemoveSchedule(menuId);
  const { run, isRunning: isAdding } = useOneAtATime();
  const [days, setDays] = useState<readonly number[]>([MONDAY]);
  const [start, setStart] = useState('');
  const [end, setEnd] = useState('');
  const [error, setError] = useState<string | null>(null);
  // What was done here and the list may not show yet.
  const [addedKeys] = useState(() => new Set<string>());
  const [removedIds, setRemovedIds] = useState<readonly string[]>([]);
  const schedules = listed.filter(({ id }) => !removedIds.includes(id));

  /** One after the other: after a failure, the next press adds what is still missing. */
  async function addSlots(slots: readonly NewSlot[]) {
    const known = new Set([...schedules.map(slotKey), ...addedKeys]);
    for (const slot of slots) {
      if (known.has(slotKey(slot))) continue;
      await add(slot);
      addedKeys.add(slotKey(slot));
    }
  }

  async function submit() {
    const { value: slots, error: mistake } = parseScheduleForDays(days, start, end);
    setError(mistake ?? null);
    if (!slots) return;
    try {
      await keepBranchFor(addSlots(slots));
      setStart('');
      setEnd('');
    } catch (failure) {
      setError((slots.length > 1 ? SOME_MISSING : '') + errorText(failure));
    }
  }

  async function removeSchedule(id: string) {
    setError(null);
    try {
      await remove(id);
      const gone = listed.find((slot) => slot.id === id);
      if (gone) addedKeys.delete(slotKey(gone));
      setRemovedIds((ids) => [...ids, id]);
    } catch (failure) {
      setError(errorText(failure));
    }
  }

  return {
    schedules,
    days,
    toggleDay: (day: number) =>
      setDays(days.includes(day) ? days.filter((one) => one !== day) : [...days, day]),
    setPreset: setDays,
    start,
    setStart,
    end,
    setEnd,
    error,
    submit: () => void run(submit),
    removeSchedule: (id: string) => void removeSchedule(id),
    isAdding,
    isRemoving,
  };
}

const SOME_MISSING =
  'No se pudieron agregar todos los horarios. Revisá cuáles quedaron y reintentá. ';
