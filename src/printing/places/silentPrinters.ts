import { number } from 'superstruct';
import { serviceNow, timeAsSetNow } from '@/core/dates/serviceClock';
import { createDeviceNotes } from '@/core/device/deviceNotes';

/** How often a ticket is queued all the same, to see whether somebody prints there again. */
const TRY_AGAIN_MS = 2 * 60_000;

/** When a registered printer was last left without an answer. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-silent-printers',
  field: 'triedAt',
  value: number(),
});

/** Registered printers for which nobody takes anything at the moment. */
export const silentPrinters = {
  now(): ReadonlySet<string> {
    const isRecent = (triedAt: number) =>
      Math.abs(serviceNow() - timeAsSetNow(triedAt)) < TRY_AGAIN_MS;
    const { triedAt } = useNotes.getState();
    return new Set(Object.keys(triedAt).filter((id) => isRecent(triedAt[id] ?? 0)));
  },
  noteSilence: (printerId: string) => note(printerId, serviceNow()),
  /** The next tickets don't wait for the answer to this one. */
  noteTry(printerId: string) {
    if (printerId in useNotes.getState().triedAt) note(printerId, serviceNow());
  },
  noteAnswer(printerId: string) {
    if (printerId in useNotes.getState().triedAt) note(printerId, null);
  },
};
