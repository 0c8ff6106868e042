import { BRANCH_HEADER } from '@/core/api/apiClient';
import { mayPassLater } from '@/core/errors/failedWrite';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import { channelRules } from '@/domain/orders/online/channelRules';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { itemName } from '../documents/printedNames';
import { readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { type House, NO_PRINTERS, placesOfDishes } from '../places/whereItPrints';
import { isKitchenJobType, isKitchenModel, isOfDevice } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { nameOnPaper } from '../print-jobs/serversTicket';
import { maySeePrinters } from '../server-printers/seePrinters';
import { type InTime, lookInTurn } from './lookInTurn';

type ForOthers = {
  is: 'certainly' | 'perhaps' | 'no' | 'unknown';
  /**
   * Where it was sold, and for which stations: papers alike in that are divided by somebody, or by nobody. Null where
   * one says nothing about the next.
   */
  kind: string | null;
  /** The kitchen gets it once it is paid. Where that was at a till, the till divides it. */
  isPaidFirst?: boolean;
};

const NOBODY: ForOthers = { is: 'no', kind: '' };

/**
 * Whether a paper of the service's own lists dishes that are made elsewhere. `perhaps`: nobody has registered a printer
 * for their station, and a till may have one that only it knows; or another bar may have sold what both make. Who may
 * not see printers goes by the stations. `unknown`: the service may answer the next look.
 */
export async function isForOthers(
  job: PrintJob,
  branchId: string | null,
  inTime: InTime = lookInTurn(),
): Promise<ForOthers> {
  const { type, orderId, payloadJson: ticket } = job;
  if (!orderId || !isKitchenJobType(type) || !isKitchenModel(ticket) || isOfDevice(job))
    return NOBODY;
  const looking = inTime(findMakers(job, orderId, ticket.lines, branchId), job.id);
  return looking.catch((error) => (mayPassLater(error) ? { ...NOBODY, is: 'unknown' } : NOBODY));
}

async function findMakers(
  { printerId }: PrintJob,
  orderId: string,
  lines: readonly { name: string }[],
  branchId: string | null,
): Promise<ForOthers> {
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const [house, settings = {}, { items, channel }] = await Promise.all([
    readHouse(branchId, { isOfCart: false }),
    settingsAt(branchId),
    fetchOrderById(orderId, undefined, headers),
  ]);
  const names = new Set(lines.map(({ name }) => nameOnPaper(name)));
  const dishes = items.filter((item) => names.has(nameOnPaper(itemName(item))));
  const stations = new Set(dishes.flatMap((dish) => normalizeStation(dish.printStation) ?? []));
  const kind = [channel, ...[...stations].sort()].join(' ');
  const isPaidFirst = channelRules(channel ?? 'POS', settings).flow === 'PREPAY';
  const isKnown = maySeePrinters(branchId) && house.unread === undefined;
  const paired = house.paired.printers.find((printer) => printer.printerId === printerId);
  const placed = isKnown ? placesOfDishes(dishes, seenFrom(printerId, house)) : [];
  const owners = placed.flatMap((part) => [...part.owners.values()]);
  if (owners.some(({ id }) => id !== printerId)) return { is: 'certainly', kind, isPaidFirst };
  const own = normalizeStation(
    house.registered.find(({ id }) => id === printerId)?.printStation ??
      paired?.linkedStation ??
      paired?.station,
  );
  if (!isKnown && stations.size > 1) return { is: 'certainly', kind, isPaidFirst };
  if ((channel ?? 'POS') === 'POS' && hasTwin(printerId, own, house)) {
    return { is: 'perhaps', kind: null };
  }
  const isElsewhere = own ? [...stations].some((one) => one !== own) : stations.size > 1;
  return { is: isElsewhere ? 'perhaps' : 'no', kind };
}

/** Two bars make the same, each what it has sold. The branch's chosen printer gets what anybody has sold. */
const hasTwin = (printerId: string, station: string | null, { registered, assigned }: House) =>
  station !== null &&
  printerId !== assigned.kitchen &&
  registered.some(
    ({ id, isActive, printStation }) =>
      id !== printerId && isActive && normalizeStation(printStation) === station,
  );

/** Of two bars, the one whose paper it is makes it as well as the other. */
function seenFrom(printerId: string, house: House): House {
  const isIt = ({ id }: { id: string }) => id === printerId;
  return {
    ...house,
    paired: {
      ...NO_PRINTERS,
      printers: house.paired.printers.filter((one) => one.printerId === printerId),
    },
    registered: [...house.registered.filter(isIt), ...house.registered.filter((one) => !isIt(one))],
  };
}
