import { string, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { listOf } from '@/core/device/storedShapes';
import { businessDayNow } from '@/domain/branches/businessDayNow';
import type { PosOrder } from './types';

/** After so many orders in a row that were ready although nobody had touched them there, screens tell nothing. */
const ENOUGH = 2;

const answers = type({ day: string(), readyIds: listOf(string()) });

/** By branch and kind of order: what people have answered about those that no cook had begun on the screens. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-unmarked-orders',
  field: 'byKind',
  value: answers,
});

type Asked = Pick<PosOrder, 'locationId' | 'status'>;

/** A pickup doesn't show that it is cooked. One that was ready early tells nothing of a sale that cooks still have. */
const kindOf = ({ locationId, status }: Asked) =>
  status === 'AWAITING_PICKUP' ? `${locationId} pickups` : locationId;

function readyToday(order: Asked): readonly string[] {
  const known = useNotes.getState().byKind[kindOf(order)];
  return known?.day === businessDayNow(order.locationId) ? known.readyIds : [];
}

/** Some houses only read their screens, and mark nothing there: whoever works there isn't asked all day. */
export const areScreensOnlyRead = (order: Asked): boolean => readyToday(order).length >= ENOUGH;

export function noteUnmarkedOrder(order: Asked & Pick<PosOrder, 'id'>, isReady: boolean) {
  const readyIds = isReady ? [...new Set([...readyToday(order), order.id])] : [];
  note(kindOf(order), { day: businessDayNow(order.locationId), readyIds });
}
