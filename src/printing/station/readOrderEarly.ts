import { isKitchenJobType, isOfDevice } from '../print-jobs/jobTypes';
import type { PrintJob } from '../print-jobs/PrintJob';
import { hasWaited } from './asOrderStands';
import type { DrainServices } from './DrainServices';

/**
 * The cook waits, and on a bad line for each answer: what a paper needs of its order is read while the job is claimed,
 * and once for all who ask. What failed is read again.
 */
export function readOrderEarly(job: PrintJob, services: DrainServices): DrainServices {
  let reading: ReturnType<DrainServices['readOrder']> | null = null;
  const readOrder: DrainServices['readOrder'] = (orderId) => {
    reading ??= services.readOrder(orderId).catch((error) => {
      reading = null;
      throw error;
    });
    return reading;
  };
  const isNeeded = isKitchenJobType(job.type) && (!isOfDevice(job) || hasWaited(job));
  if (job.orderId && isNeeded) void readOrder(job.orderId).catch(() => undefined);
  return { ...services, readOrder };
}
