import type { House, PlaceInQueue } from '../places/whereItPrints';
import { placeOfReceipt } from '../places/whereItPrints';
import { isLeftAlone } from '../print-jobs/isLeftAlone';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

/** For a receipt that somebody waits for. Null where no other device takes any. */
export async function queueThatAnswers(
  house: House,
  branchId: string | null,
  failed?: ThermalPrinter,
): Promise<PlaceInQueue | null> {
  const place = placeOfReceipt(house, failed);
  if (place?.at !== 'queue') return null;
  const { id } = place.printer;
  if (!house.silent.has(id) && !(await isLeftAlone(id, { branchId }))) return place;
  // Still there, as one that is out of service: otherwise the kitchen's might be the only one left.
  const registered = house.registered.map((one) =>
    one.id === id ? { ...one, isActive: false } : one,
  );
  return queueThatAnswers({ ...house, registered }, branchId, failed);
}
