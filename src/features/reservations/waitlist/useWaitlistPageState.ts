/*
 * Gathers what the waitlist page needs into one object: the chosen status with its entries, the
 * current minute, the summary, the add form and the steps on entries. Adding and stepping each
 * have their own one-at-a-time gate, so a running step doesn't block the form. Failed writes are
 * caught here, because the mutations themselves tell the user of them. The form's state lives at
 * this level and so outlasts the sheet that shows it.
 */
import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { OpenForm } from '@/core/writes/createOnce';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useReservationSettings } from '@/domain/room/reservations/reservationQueries';
import type { WaitlistStatus } from './types';
import {
  useAddToWaitlist,
  useNotifyWaitlistEntry,
  useRemoveFromWaitlist,
  useSeatWaitlistEntry,
  useWaitlist,
} from './waitlistQueries';
import {
  EMPTY_WAITLIST_FORM,
  summarizeQueue,
  type WaitlistForm,
  waitlistEntryOf,
} from './waitlistRules';

/**
 * One shared array, so `entries` keeps its identity between renders while no data is there.
 */
const NONE: never[] = [];

export function useWaitlistPageState(branchId: string | null | undefined) {
  const [status, setStatus] = useState<WaitlistStatus>('WAITING');
  const isInView = useIsFocused();
  // Without a branch the spread adds nothing, so the filter has no `locationId` key at all. The
  // second argument stops the polling while the screen is out of focus.
  const query = useWaitlist({ status, ...(branchId && { locationId: branchId }) }, isInView);
  const entries = query.data ?? NONE;
  const now = useMinute();
  // Compared with `=== false` below, so the queue counts as switched on until the settings have
  // arrived.
  const { data: settings } = useReservationSettings();
  return {
    status,
    setStatus,
    query,
    entries,
    now,
    summary: summarizeQueue(entries, now),
    // Without reservations a branch has no queue either.
    isSwitchedOff: settings?.waitlistEnabled === false || settings?.reservationsEnabled === false,
    ...useAddForm(branchId),
    ...useQueueSteps(),
  };
}

export type WaitlistPageState = ReturnType<typeof useWaitlistPageState>;

function useAddForm(branchId: string | null | undefined) {
  const [form, setForm] = useState(EMPTY_WAITLIST_FORM);
  // Stands for one opening of the form. Each attempt hands it on to createOnce, which ties a retry
  // to the attempts before it; a reset puts a new object in its place for the next guests.
  const [opened, setOpened] = useState<OpenForm>({});
  const [addProblem, setAddProblem] = useState<string | null>(null);
  const adding = useAddToWaitlist();
  const { run, isRunning } = useOneAtATime();

  function resetForm() {
    setForm(EMPTY_WAITLIST_FORM);
    setOpened({});
    setAddProblem(null);
  }

  /** Answers whether the guests are in the queue. */
  async function add() {
    // A string in place of an entry is the reason why the form can't be sent, and it is shown as
    // it is.
    const entry = waitlistEntryOf(form, branchId);
    if (typeof entry === 'string') {
      setAddProblem(entry);
      return false;
    }
    setAddProblem(null);
    // A failure becomes undefined here, while a success gives the entry that was made, so
    // comparing with undefined tells them apart.
    const added = await run(() => adding.mutateAsync({ entry, form: opened })).catch(
      () => undefined,
    );
    // The form is emptied when it opens: it may hold the next guests by now.
    return added !== undefined;
  }

  return {
    form,
    // Builds on the latest state, so two changes before the next render don't undo each other. An
    // edit also withdraws the problem, which was about the text before it.
    setField(name: keyof WaitlistForm, value: string) {
      setForm((latest) => ({ ...latest, [name]: value }));
      setAddProblem(null);
    },
    resetForm,
    addProblem,
    add,
    isAdding: isRunning,
  };
}

/** One step at a time over the whole queue. */
function useQueueSteps() {
  const notifying = useNotifyWaitlistEntry();
  const seating = useSeatWaitlistEntry();
  const removing = useRemoveFromWaitlist();
  // One gate for all three steps: while one party is being seated, no other can be called or
  // removed.
  const { run, isRunning } = useOneAtATime();
  // The promise is voided, so without the catch a failed write would end as an unhandled
  // rejection.
  const step = (write: (id: string) => Promise<unknown>) => (id: string) =>
    void run(() => write(id).catch(() => undefined));
  return {
    notify: step(notifying.mutateAsync),
    seat: step(seating.mutateAsync),
    remove: step(removing.mutateAsync),
    isChanging: isRunning,
  };
}
