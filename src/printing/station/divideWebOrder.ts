import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { entersUnseen } from '@/domain/orders/online/channelRules';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { itemName } from '../documents/printedNames';
import { bringSoon } from '../kitchen-tickets/bringSoon';
import { acceptedTicketId } from '../kitchen-tickets/ticketIds';
import { findTicket, openTickets } from '../kitchen-tickets/ticketRecords';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { settingsAt } from '../places/settingsAt';
import { isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { nameOnPaper } from '../print-jobs/serversTicket';
import { maySeePrinters } from '../server-printers/seePrinters';
import type { ThermalPrinter } from '../transport/ThermalPrinter';

type Headers = Record<string, string>;

/** The cook waits. */
const LOOK_MS = 2000;

type Paper = {
  branchId: string | null;
  /** It lists dishes for other printers of the branch. */
  isMixed: boolean;
  /** Whether a till that has taken the money for it may still do so. */
  isLeftToTill?: () => boolean;
};

/**
 * Nobody sends each printer its part of what a branch accepts by itself. The device that finds its paper in the queue
 * does so where it lists dishes for others, or has printers of its own for those. So it does with what somebody has
 * accepted there without an answer. Answers whether it has begun, or somebody else may.
 */
export async function divideWebOrder(
  { orderId, payloadJson }: PrintJob,
  { deviceId }: ThermalPrinter,
  { branchId, isMixed, isLeftToTill }: Paper,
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
    isAcceptedUnseen(orderId, payloadJson.lines, { branchId, headers }).catch(() => false),
  ]);
  const [isHere, isUnseen] = await withinLimit(look, { milliseconds: LOOK_MS }).catch(() => []);
  if (!isHere && !isUnseen) return false;
  if (!isHere && isLeftToTill?.()) return true;
  await bringSoon({ id, orderId, branchId, ...(!isHere && { isFromQueue: true }) });
  return true;
}

async function isAcceptedUnseen(
  orderId: string,
  lines: readonly { name: string }[],
  { branchId, headers }: Pick<Paper, 'branchId'> & { headers?: Headers },
) {
  const [settings, { channel, items }] = await Promise.all([
    settingsAt(branchId),
    fetchOrderById(orderId, undefined, headers),
  ]);
  const listed = lines.map(({ name }) => nameOnPaper(name));
  // Guests at a table may have added this to an order that the kitchen has. Nobody adds to the others.
  const isWhole =
    channel !== 'QR' || items.every((item) => listed.includes(nameOnPaper(itemName(item))));
  return isWhole && settings !== undefined && entersUnseen(channel, settings);
}

async function isAcceptedHere(orderId: string, headers?: Headers) {
  const ids = (await openTickets()).flatMap(({ state }) =>
    state.is === 'accepting' ? state.onlineOrderId : [],
  );
  const orders = ids.map((id) => fetchOnlineOrder(id, undefined, headers).catch(() => null));
  return (await Promise.all(orders)).some((order) => order?.convertedToPosOrderId === orderId);
}
