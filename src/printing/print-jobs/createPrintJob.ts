import { hashKey } from '@tanstack/react-query';
import { steadyNow } from '@/core/dates/deviceClock';
import { serviceNow } from '@/core/dates/serviceClock';
import { sendOnce } from '@/core/writes/sendOnce';
import type { KitchenTicketModel } from '../documents/formatKitchenTicket';
import { OF_DEVICE } from './jobTypes';
import type { NewPrintJob, PrintJob, PrintJobStatus } from './PrintJob';
import { newestPrintJobs, type Place, postPrintJob } from './printJobsApi';

/** The clocks of devices are wrong by minutes. */
const CLOCK_TOLERANCE_MS = 10 * 60_000;

/** Whoever wants the same paper later has seen the first one, or wants another. */
const PRESSED_AGAIN_WITHIN_MS = 2 * 60_000;

/** Jobs that were answered. Another one like them is a copy that somebody wants. */
const answered = new Set<string>();

const GIVEN_UP: ReadonlySet<PrintJobStatus> = new Set(['FAILED', 'CANCELLED']);

/** What may change on a kitchen ticket that is made anew while nobody knows whether the first one arrived. */
const MAY_CHANGE: Readonly<Record<keyof KitchenTicketModel | keyof typeof OF_DEVICE, boolean>> = {
  // It isn't printed.
  isOfDevice: true,
  orderNumber: false,
  pickupCode: false,
  orderName: false,
  issuedAt: false,
  issuedAtLabel: false,
  diningMode: false,
  // Its guests may move.
  tableLabel: true,
  stationLabel: false,
  roundLabel: false,
  deliveryAddress: false,
  lines: false,
  note: false,
  fontSize: false,
  isCopy: false,
  mayBeRepeated: false,
  branchName: false,
  isOverdue: true,
  customerName: false,
  customerPhone: false,
};

/** The same for two jobs that put the same on paper. */
export function jobIdentity({
  orderId,
  type,
  payloadJson,
}: Pick<PrintJob, 'orderId' | 'type' | 'payloadJson'>): string {
  const fields = Object.entries(Object(payloadJson));
  const paper = fields.filter(([field]) => !MAY_CHANGE[field as keyof typeof MAY_CHANGE]);
  return hashKey([orderId, type, Object.fromEntries(paper)]);
}

type Options = Place & {
  /** The device sends it again by itself for as long as nobody knows that it arrived. */
  isOwed?: boolean;
};

/** Once: people print again what failed, which may be in the queue by now. */
export async function createPrintJob(
  job: NewPrintJob,
  { isOwed = false, ...place }: Options = {},
): Promise<PrintJob> {
  const identity = jobIdentity(job);
  const pressedAt = steadyNow();
  const isCopyWanted = () => !isOwed && steadyNow() - pressedAt > PRESSED_AGAIN_WITHIN_MS;
  const created = await sendOnce({
    target: identity,
    attempt: identity,
    branchId: place.branchId,
    look: async () => serviceNow() - CLOCK_TOLERANCE_MS,
    find: async (since) => (isCopyWanted() ? null : findJob(job, place, since)),
    send: () => postPrintJob({ ...job, payloadJson: { ...job.payloadJson, ...OF_DEVICE } }, place),
  });
  answered.add(created.id);
  return created;
}

/** It may be printed by now. */
async function findJob(wanted: NewPrintJob, place: Place, since: number) {
  const identity = jobIdentity(wanted);
  const isIt = (job: PrintJob) =>
    !answered.has(job.id) &&
    !GIVEN_UP.has(job.status) &&
    Date.parse(job.createdAt) >= since &&
    jobIdentity(job) === identity;
  return (await newestPrintJobs(wanted, place)).find(isIt) ?? null;
}
