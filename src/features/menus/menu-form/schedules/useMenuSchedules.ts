/*
 * Holds the fields for new weekly slots and writes additions and removals at once, without a save
 * step. A press on submit goes through the one-at-a-time runner, is parsed into slots, and adds
 * those that the stored menu lacks. Failures of both kinds of write end in the shared error, which
 * new attempts clear first.
 */
import { useState } from 'react';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { asOneWrite } from '@/core/writes/asOneWrite';
import { readMenu, useAddSchedule, useRemoveSchedule } from '@/domain/catalog/menus/menuQueries';
import type { MenuSchedule } from '@/domain/catalog/menus/types';
import { useWriteError } from './useWriteError';
import { type NewSlot, parseScheduleForDays, slotKey } from './weeklySlots';

const MONDAY = 1;

/** A menu's weekly slots. Each is written the moment that it is added or removed. */
export function useMenuSchedules(menuId: string, listed: readonly MenuSchedule[]) {
  const { mutateAsync: add } = useAddSchedule(menuId);
  const { mutateAsync: remove } = useRemoveSchedule(menuId);
  const { run, isRunning: isAdding } = useOneAtATime();
  const [days, setDays] = useState<readonly number[]>([MONDAY]);
  const [start, setStart] = useState('');
  const [end, setEnd] = useState('');
  const { error, setError, tellFailure } = useWriteError();
  /** The list may still show them. */
  const [removedIds, setRemovedIds] = useState<readonly string[]>([]);
  // Hidden by id and not by slotKey, so that the same day and hours show again when they are added
  // back under another id.
  const schedules = listed.filter(({ id }) => !removedIds.includes(id));

  /** One after the other: after a failure, the next press adds what is still missing. */
  async function addSlots(slots: readonly NewSlot[]) {
    // Compares with the menu as read now, not with `listed`, which may lack a slot just added or
    // still show one that is gone.
    const menu = await readMenu(menuId);
    const stored = new Set(menu.schedules.map(slotKey));
    // A failed add throws out of the loop, so the later slots are not sent and the earlier ones
    // stay stored.
    for (const slot of slots) if (!stored.has(slotKey(slot))) await add(slot);
  }

  async function submit() {
    const { value: slots, error: mistake } = parseScheduleForDays(days, start, end);
    // Valid input clears the error of the last try; a mistake replaces it and nothing is written.
    setError(mistake ?? null);
    if (!slots) return;
    try {
      await keepBranchFor(asOneWrite(() => addSlots(slots)));
      // Reached only when all slots are in. After a failure the typed times stay, ready for the
      // next press.
      setStart('');
      setEnd('');
    } catch (failure) {
      // Counts slots, not days: one day from 22:00 to 02:00 makes two, so even a single day can be
      // half added.
      tellFailure(failure, slots.length > 1 ? SOME_MISSING : undefined);
    }
  }

  async function removeSchedule(id: string) {
    setError(null);
    try {
      await remove(id);
      // Only after the server agreed. The updater form keeps both ids when two removals finish
      // close together.
      setRemovedIds((ids) => [...ids, id]);
    } catch (failure) {
      tellFailure(failure);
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
  };
}

const SOME_MISSING =
  'No se pudieron agregar todos los horarios. Revisá cuáles quedaron y reintentá.';
