import { BRANCH_HEADER } from '@/core/api/apiClient';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import { entersUnseen } from '@/domain/orders/online/channelRules';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrderItem } from '@/domain/orders/types';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import { itemName } from '../documents/printedNames';
import { type OrderedItem, orderedItem } from '../documents/stillOrdered';
import { bringSoon } from '../kitchen-tickets/bringSoon';
import { acceptedTicketId } from '../kitchen-tickets/ticketIds';
import { findTicket, openTickets } from '../kitchen-tickets/ticketRecords';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { settingsAt } from '../places/settingsAt';
import { isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { countByName, nameOnPaper, STEP_MS } from '../print-jobs/serversTicket';
import { maySeePrinters } from '../server-printers/seePrinters';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { linesBeside, listsAllOf } from './dishesOfLines';
import { type InTime, lookInTurn } from './lookInTurn';

type Headers = Record<string, string>;

type Paper = {
  branchId: string | null;
  /** It lists dishes for other printers of the branch. */
  isMixed: boolean;
  /** Whether a till that has taken the money for it may still do so. */
  isLeftToTill?: () => boolean;
  inTime?: InTime;
};

/**
 * Nobody sends each printer its part of what a branch accepts by itself. The device that finds its paper in the queue
 * does so where it lists dishes for others, or has printers of its own for those. So it does with what somebody has
 * accepted there without an answer. Answers whether it has begun, or somebody else may.
 */
export async function divideWebOrder(
  { id: jobId, orderId, createdAt, payloadJson }: PrintJob,
  { deviceId }: ThermalPrinter,
  { branchId, isMixed, isLeftToTill, inTime = lookInTurn() }: Paper,
): Promise<boolean> {
  const { printers } = useThermalPrinters.getState();
  // Who may not send the others theirs leaves it to a station where somebody may.
  const isForOthers = isMixed && maySeePrinters(branchId);
  const hasOthers = isForOthers || printers.some((one) => one.deviceId !== deviceId && one.station);
  const isWhole = isKitchenModel(payloadJson) && !payloadJson.roundLabel;
  if (!orderId || !hasOthers || !isWhole) return false;
  // What is still in the queue after it was divided is printed as it is.
  const id = acceptedTicketId(orderId);
  if (await findTicket(id)) return false;
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const look = Promise.all([
    isAcceptedHere(orderId, headers),
    acceptedUnseen(orderId, { ...payloadJson, createdAt }, { branchId, isMixed, headers }).catch(
      () => null,
    ),
  ]);
  const [isHere, sentOn] = await inTime(look, jobId).catch(() => []);
  if (!isHere && !sentOn) return false;
  if (!isHere && isLeftToTill?.()) return true;
  await bringSoon({
    id,
    orderId,
    branchId,
    ...(!isHere && sentOn && { isFromQueue: true, sentOn }),
  });
  return true;
}

/**
 * The dishes of an order that the branch has accepted by itself, if this is their paper. Null for a round, which services
 * may write in the same way.
 */
async function acceptedUnseen(
  orderId: string,
  { lines, createdAt }: Pick<KitchenTicketModel, 'lines'> & Pick<PrintJob, 'createdAt'>,
  { branchId, isMixed, headers }: Paper & { headers?: Headers },
): Promise<OrderedItem[] | null> {
  const [settings, { channel, items }] = await Promise.all([
    settingsAt(branchId),
    fetchOrderById(orderId, undefined, headers),
  ]);
  if (!settings || !entersUnseen(channel, settings)) return null;
  const ordered = orderedBy(Date.parse(createdAt) + STEP_MS, items, lines);
  // Where the service divides an order itself, each printer has a paper of its own. Those of QR codes are left there.
  const mayBePart = !isMixed && channel !== 'QR';
  const expected = mayBePart ? ofItsStations(ordered, lines) : ordered;
  return listsAllOf(lines, expected) ? ordered.flatMap((item) => orderedItem(item) ?? []) : null;
}

const paperName = (item: PosOrderItem) => nameOnPaper(itemName(item));

/**
 * What was added since has a paper of its own. The service may have written a line anew, though: one that this paper
 * lists more often than the earlier ones are there. Where it has its own names, nobody can tell.
 */
function orderedBy(
  latest: number,
  items: readonly PosOrderItem[],
  lines: KitchenTicketModel['lines'],
) {
  if (linesBeside(lines, items).length > 0) return items;
  const isLater = (item: PosOrderItem) => Date.parse(item.createdAt) > latest;
  const listed = countByName(lines);
  const earlier = countByName(
    items
      .filter((item) => !isLater(item))
      .map((item) => ({ name: paperName(item), quantity: item.quantity })),
  );
  const isMissed = (name: string) => (listed.get(name) ?? 0) > (earlier.get(name) ?? 0);
  return items.filter((item) => !isLater(item) || isMissed(paperName(item)));
}

/** The dishes that are made where those on a paper are. */
function ofItsStations(items: readonly PosOrderItem[], lines: KitchenTicketModel['lines']) {
  const names = new Set(lines.map(({ name }) => nameOnPaper(name)));
  const stationOf = ({ printStation }: PosOrderItem) => normalizeStation(printStation);
  const listed = items.filter((item) => names.has(paperName(item)));
  if (listed.length === 0) return items;
  const stations = new Set(listed.map(stationOf));
  return items.filter((item) => stations.has(stationOf(item)));
}

async function isAcceptedHere(orderId: string, headers?: Headers) {
  const ids = (await openTickets()).flatMap(({ state }) =>
    state.is === 'accepting' ? state.onlineOrderId : [],
  );
  const orders = ids.map((id) => fetchOnlineOrder(id, undefined, headers).catch(() => null));
  return (await Promise.all(orders)).some((order) => order?.convertedToPosOrderId === orderId);
}
