import { number } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { toDecimal } from '@/core/money/money';

/** Cash of which only this device knows, added up for each till. */
export function createCashNotes(notes: { name: string; field: string }) {
  const { useNotes, note } = createDeviceNotes({ ...notes, value: number() });
  const cashOf = (tillId: string) => useNotes.getState()[notes.field]?.[tillId] ?? 0;
  return {
    cashOf,
    add: (tillId: string, cash: number) =>
      note(tillId, toDecimal(cashOf(tillId)).plus(cash).toNumber()),
  };
}
