import { router } from 'expo-router';
import { serviceNow } from '@/core/dates/serviceClock';
import { addToast } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lookOnceBack } from '@/core/writes/lookLater';
import type { BranchSettings } from '@/domain/branches/types';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { wouldAutoAccept } from '@/domain/orders/online/wouldAutoAccept';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { cooksHavePapers } from '@/domain/orders/stillCooking';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { itemName } from '../documents/printedNames';
import { hasScreens } from '../places/hasScreens';
import { type KnownHouse, readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { activePrinter, printersHere } from '../places/whereItPrints';
import { isKitchenJobType, isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs } from '../print-jobs/printJobsApi';
import { nameOnPaper } from '../print-jobs/serversTicket';
import { pause } from '../transport/pause';
import { lookForPapers } from './lookForPapers';
import { offerEntered } from './offerToPrint';
import { shouldAutoprintForChannel } from './printsByItself';
import { hasPrintedByHand } from './ticketRecords';
import { whatAPressGives } from './whatAPressGives';

/** Stations look every 15 seconds. People who print by hand have read of the order by then. */
const TAKEN_BY_MS = 20_000;

/** One notice for each branch: whoever does without paper needs no other. */
const warned = new Set<string | null>();

/**
 * What a branch accepts by itself is queued for the printer that it has chosen for its kitchen tickets. Without one,
 * some services go by the stations of its dishes. What no device prints then, nobody would know of. Nor would anybody
 * of what is printed by hand there.
 */
export async function warnOfUnassigned(onlineOrderId: string) {
  const { activeBranchId: branchId, user } = useCurrentUserStore.getState();
  const [order, settings, house] = await Promise.all([
    fetchOnlineOrder(onlineOrderId),
    // The office may have begun to print by hand a moment ago.
    settingsAt(branchId, 0),
    readHouse(branchId),
  ]);
  const saleId = order.convertedToPosOrderId;
  // What somebody has accepted comes out at their device, and so does what somebody has reviewed.
  const isUnseen =
    saleId &&
    settings &&
    wouldAutoAccept(order, settings, serviceNow()) &&
    !waitsForReview({ status: order.posOrderStatus }, settings);
  const isElsewhere = order.branchId && order.branchId !== branchId;
  if (!isUnseen || isElsewhere) return;
  const isByHand = !shouldAutoprintForChannel(settings, order.channel);
  const isSpared = isByHand
    ? !mayPrint(house, branchId) || !(await isKitchenOnPaper(branchId, settings))
    : warned.has(branchId) || !hasPrinters(house) || isAssigned(house);
  if (isSpared) return;
  await pause(TAKEN_BY_MS);
  const look = async () => {
    const now = useCurrentUserStore.getState();
    if (now.activeBranchId !== branchId || now.user?.id !== user?.id) return null;
    if (isByHand) {
      const mayHaveScreen = (await hasScreens(branchId, settings)) === null;
      return lookForUnprinted(saleId, branchId, { tableLabel: order.tableCode, mayHaveScreen });
    }
    return (await isSeenTo(onlineOrderId, branchId)) ? null : () => tell(branchId);
  };
  await look().then(
    (say) => say?.(),
    () => lookOnceBack(`unassigned ${onlineOrderId}`, look),
  );
}

const hasPrinters = (house: KnownHouse) => house.registered.length + printersHere(house).length > 0;

/** The one that was chosen may be gone. */
const isAssigned = (house: KnownHouse) =>
  activePrinter(house, house.assigned.kitchen) !== null || house.unread !== undefined;

const mayPrint = (house: KnownHouse, branchId: string | null) =>
  hasPermission(
    useCurrentUserStore.getState().permissions,
    'POS_REPRINT_KITCHEN_TICKET',
    branchId,
  ) &&
  (printersHere(house).length > 0 || (house.queue !== 'closed' && hasPrinters(house)));

/** For who can't read the screens, the till's own tickets tell, or what people have printed here. */
async function isKitchenOnPaper(branchId: string | null, settings: BranchSettings) {
  const hasScreen = await hasScreens(branchId, settings);
  return hasScreen === null
    ? cooksHavePapers(settings) || (await hasPrintedByHand(branchId))
    : !hasScreen;
}

async function lookForUnprinted(
  saleId: string,
  branchId: string | null,
  { tableLabel, mayHaveScreen }: { tableLabel?: string | null; mayHaveScreen: boolean },
) {
  const { order, paperOf } = await lookForPapers(saleId, branchId);
  if (whatAPressGives(order.items, paperOf, order.status).give === 'answer') return null;
  return () => offerEntered({ ticket: { id: saleId, rest: order, tableLabel }, mayHaveScreen });
}

/** Whether some device has taken each of its dishes from the queue. If one doesn't come out there, people hear of it. */
async function isSeenTo(onlineOrderId: string, branchId: string | null): Promise<boolean> {
  const { posOrderStatus, convertedToPosOrderId, items, createdAt } =
    await fetchOnlineOrder(onlineOrderId);
  if (CALLED_OFF.includes(posOrderStatus)) return true;
  const isEnough = (read: readonly PrintJob[]) => read.some((job) => job.createdAt < createdAt);
  const jobs = await newestPrintJobs({}, { branchId, isEnough });
  const taken = jobs.filter(
    (job) =>
      job.orderId === convertedToPosOrderId &&
      isKitchenJobType(job.type) &&
      job.status !== 'PENDING' &&
      // Its guests may have had the same before, on the account of their table.
      job.createdAt >= createdAt,
  );
  const names = taken.flatMap(({ payloadJson }) =>
    isKitchenModel(payloadJson) ? payloadJson.lines.map(({ name }) => nameOnPaper(name)) : [],
  );
  return items.every((item) => names.includes(nameOf(item)));
}

const nameOf = (item: OnlineOrder['items'][number]) =>
  nameOnPaper(itemName({ measureQuantity: null, measureUnit: null, ...item }));

function tell(branchId: string | null) {
  // Several orders may have come in together.
  if (warned.has(branchId)) return;
  warned.add(branchId);
  const { permissions } = useCurrentUserStore.getState();
  const maySet = hasPermission(permissions, 'BRANCH_SETTINGS_EDIT', branchId);
  addToast({
    title: 'La comanda de un pedido web no sale en papel',
    description: `Entró solo, y la sucursal no eligió impresora de comandas.${maySet ? '' : ' Avisale a quien la administra.'}`,
    color: 'warning',
    timeout: 0,
    action: maySet
      ? { label: 'Elegir impresora', onPress: () => router.navigate('/settings/branch') }
      : undefined,
  });
}
