import { BRANCH_HEADER } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { bringSoon } from '../kitchen-tickets/bringSoon';
import type { ThermalPrinter } from '../paired-printers/ThermalPrinter';
import { useThermalPrinters } from '../paired-printers/thermalPrinters';
import { settingsAt } from '../places/settingsAt';
import { isKitchenModel } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';

/** The cook waits. */
const LOOK_MS = 2000;

const divided = new Set<string>();

/**
 * What a branch accepts by itself the service queues as one paper. A device that has printers for other stations, too,
 * divides it among them, as it does with what somebody accepts there. Answers whether it has begun.
 */
export async function divideWebOrder(
  { orderId, payloadJson }: PrintJob,
  { deviceId }: ThermalPrinter,
  branchId: string | null,
): Promise<boolean> {
  const { printers } = useThermalPrinters.getState();
  const hasOthers = printers.some((one) => one.deviceId !== deviceId && one.station);
  const isWhole = isKitchenModel(payloadJson) && !payloadJson.roundLabel;
  if (!orderId || !hasOthers || !isWhole || divided.has(orderId)) return false;
  if ((await settingsAt(branchId))?.onlineOrderConfirmMode !== 'AUTO') return false;
  const headers = branchId ? { [BRANCH_HEADER]: branchId } : undefined;
  const reading = withinLimit(fetchOrderById(orderId, undefined, headers), {
    milliseconds: LOOK_MS,
  });
  const order = await reading.catch(() => null);
  if (order?.channel !== 'ONLINE') return false;
  divided.add(orderId);
  await bringSoon({ id: `${orderId}/accepted`, orderId, branchId });
  return true;
}
