import { router } from 'expo-router';
import { serviceNow } from '@/core/dates/serviceClock';
import { addToast } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lookOnceBack } from '@/core/writes/lookLater';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { wouldAutoAccept } from '@/domain/orders/online/wouldAutoAccept';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { waitsForReview } from '@/domain/orders/waitsForReview';
import { itemName } from '../documents/printedNames';
import { readHouse } from '../places/readHouse';
import { settingsAt } from '../places/settingsAt';
import { activePrinter, printersHere } from '../places/whereItPrints';
import { isKitchenJobType, isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { newestPrintJobs } from '../print-jobs/printJobsApi';
import { nameOnPaper } from '../print-jobs/serversTicket';
import { pause } from '../transport/pause';
import { shouldAutoprintForChannel } from './printsByItself';

/** Stations look every 15 seconds. */
const TAKEN_BY_MS = 20_000;

/** One notice for each branch: whoever does without paper needs no other. */
const warned = new Set<string | null>();

/**
 * What a branch accepts by itself is queued for the printer that it has chosen for its kitchen tickets. Without one,
 * some services go by the stations of its dishes. What no device prints then, nobody would know of.
 */
export async function warnOfUnassigned(onlineOrderId: string) {
  const { activeBranchId: branchId, user } = useCurrentUserStore.getState();
  if (warned.has(branchId)) return;
  const [order, settings, house] = await Promise.all([
    fetchOnlineOrder(onlineOrderId),
    settingsAt(branchId),
    readHouse(branchId),
  ]);
  const hasPrinters = house.registered.length + printersHere(house).length > 0;
  const isWanted = settings && shouldAutoprintForChannel(settings, order.channel);
  // The one that was chosen may be gone.
  const isAssigned = activePrinter(house, house.assigned.kitchen) || house.unread;
  // What somebody has accepted comes out at their device, and so does what somebody has reviewed.
  const isUnseen =
    order.convertedToPosOrderId &&
    settings &&
    wouldAutoAccept(order, settings, serviceNow()) &&
    !waitsForReview({ status: order.posOrderStatus }, settings);
  const isElsewhere = order.branchId && order.branchId !== branchId;
  if (!isUnseen || !isWanted || !hasPrinters || isAssigned || isElsewhere) return;
  await pause(TAKEN_BY_MS);
  const look = async () => {
    const now = useCurrentUserStore.getState();
    const isLeft = now.activeBranchId !== branchId || now.user?.id !== user?.id;
    return isLeft || (await isSeenTo(onlineOrderId, branchId)) ? null : () => tell(branchId);
  };
  await look().then(
    (say) => say?.(),
    () => lookOnceBack(`unassigned ${onlineOrderId}`, look),
  );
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
