import { string, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { listOf } from '@/core/device/storedShapes';
import { businessDayNow } from '@/domain/branches/businessDayNow';
import type { PosOrder } from './types';

/** After so many orders in a row that were ready although nobody had touched them there, screens tell nothing. */
const ENOUGH = 2;

const answers = type({ day: string(), readyIds: listOf(string()) });

/** By branch: what people have answered about orders that no cook had begun on the screens. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-unmarked-orders',
  field: 'byBranch',
  value: answers,
});

function readyToday(branchId: string): readonly string[] {
  const known = useNotes.getState().byBranch[branchId];
  return known?.day === businessDayNow(branchId) ? known.readyIds : [];
}

/** Some houses only read their screens, and mark nothing there: whoever works there isn't asked all day. */
export const areScreensOnlyRead = (branchId: string): boolean =>
  readyToday(branchId).length >= ENOUGH;

export function noteUnmarkedOrder(
  { id, locationId }: Pick<PosOrder, 'id' | 'locationId'>,
  isReady: boolean,
) {
  const readyIds = isReady ? [...new Set([...readyToday(locationId), id])] : [];
  note(locationId, { day: businessDayNow(locationId), readyIds });
}
