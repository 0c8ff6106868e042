import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { itemName } from '../documents/printedNames';
import { readHouse } from '../places/readHouse';
import { NO_PRINTERS, placesOfDishes } from '../places/whereItPrints';
import { isKitchenJobType, isKitchenModel, isOfDevice } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { plainName } from '../print-jobs/serversTicket';
import { maySeePrinters } from '../server-printers/seePrinters';

/** The cook waits. */
const LOOK_MS = 2000;

/**
 * Whether a paper of the service's own lists dishes that are made at several of the branch's printers. Who may not see
 * those goes by the stations.
 */
export async function isForSeveral(job: PrintJob, branchId: string | null): Promise<boolean> {
  const { type, orderId, payloadJson: ticket } = job;
  if (!orderId || !isKitchenJobType(type) || !isKitchenModel(ticket) || isOfDevice(job))
    return false;
  if (ticket.lines.length < 2) return false;
  const looking = withinLimit(makersOf(orderId, ticket.lines, branchId), { milliseconds: LOOK_MS });
  return (await looking.catch(() => new Set())).size > 1;
}

async function makersOf(
  orderId: string,
  lines: readonly { name: string }[],
  branchId: string | null,
): Promise<Set<string | null>> {
  const house = await readHouse(branchId);
  const isKnown = maySeePrinters(branchId) && house.unread === undefined;
  const makers = house.registered.filter(
    ({ id, isActive, printStation }) => isActive && (printStation || id === house.assigned.kitchen),
  );
  // Most kitchens have one printer, and nobody waits for a look at the order there.
  if (isKnown && makers.length < 2) return new Set();
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const { items } = await fetchOrderById(orderId, undefined, headers);
  const names = new Set(lines.map(({ name }) => plainName(name)));
  const dishes = items.filter((item) => names.has(plainName(itemName(item))));
  if (!isKnown) return new Set(dishes.map(({ printStation }) => normalizeStation(printStation)));
  const placed = placesOfDishes(dishes, { ...house, paired: NO_PRINTERS });
  return new Set(placed.flatMap(({ owners }) => [...owners.values()].map(({ id }) => id)));
}
