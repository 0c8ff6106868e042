import type { OrderedItem } from '../documents/stillOrdered';
import { isKitchenJobType, isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

/** More than a long evening brings. */
const MAX_REMEMBERED = 5000;

/** What came out of the printers here since the app started, or may have, the oldest first. */
const known = new Set<string>();

/** Another printer may list the same dish for its own cook. */
const keysOf = ({ type, payloadJson }: PrintJob, { deviceId }: ThermalPrinter) =>
  isKitchenJobType(type) && isKitchenModel(payloadJson)
    ? payloadJson.lines.flatMap(({ item }) => (item ? keyOf(item, deviceId) : []))
    : [];

const keyOf = ({ id }: Pick<OrderedItem, 'id'>, deviceId: string) => `${deviceId} ${id}`;

/**
 * Dishes that this station has printed for others. Somebody may print an order by hand before its own ticket is in the
 * queue, as before its review.
 */
export const dishesOut = {
  has: (item: OrderedItem, { deviceId }: ThermalPrinter) => known.has(keyOf(item, deviceId)),
  lists: (job: PrintJob, printer: ThermalPrinter) =>
    keysOf(job, printer).some((key) => known.has(key)),
  note(job: PrintJob, printer: ThermalPrinter) {
    for (const key of keysOf(job, printer)) known.add(key);
    for (const key of known) {
      if (known.size <= MAX_REMEMBERED) break;
      known.delete(key);
    }
  },
};
