/*
 * Keeps the queue of print jobs, puts kitchen tickets into it and serves the routes through which
 * devices work it off. A job starts as PENDING, becomes SENT when a device takes it, and ends as
 * PRINTED or FAILED; a failed one can be put back to PENDING. Changes of status go through one
 * guarded step that names the statuses it may start from, so two devices can't both take the same
 * job. Orders that wait for review are held back until they are sent on.
 */
import { z } from 'zod';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { PrintJobStatus } from '@/printing/print-jobs/PrintJob';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { recordAsked, recordHere } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { PrintJobRow } from '../records/printing';
import type { Order, OrderItem } from '../records/sales';
import { put, rowsOf } from '../state';
import { tellKitchen } from './kitchenLines';
import { kitchenPapers } from './kitchenPapers';
import { waitsForReview } from './kitchenRules';

const MAX_ATTEMPTS = 3;
/** How long a job may take before somebody should look after it. */
const PATIENCE_MS = 2 * 60_000;

/**
 * `orderId` may be null but not left out, so a job without an order has to say so.
 */
const creation = z.strictObject({
  printerId: z.string(),
  orderId: z.string().nullable(),
  type: z.enum(['TICKET_CLIENTE', 'REIMPRESION', 'COMANDA_COCINA', 'REIMPRESION_COMANDA', 'TEST']),
  payloadJson: z.record(z.string(), z.unknown()),
});
/**
 * The message may be missing, and is then stored as null, but it can't be empty.
 */
const failure = z.strictObject({ errorMessage: z.string().min(1).optional() });
const resolution = z.strictObject({ printed: z.boolean() });

/**
 * Tenant and branch serve to filter the rows and are left out of what devices get.
 */
const view = ({ tenantId, branchId, ...job }: PrintJobRow) => job;

/**
 * The job belongs to the branch of its printer, whatever order it prints. A deleted printer, or
 * one of another tenant, counts as not found.
 */
export function addPrintJob(service: Service, tenantId: string, job: z.infer<typeof creation>) {
  const printer = service.state.printers.get(job.printerId);
  const isOwn = printer?.tenantId === tenantId && !printer.deletedAt;
  const { branchId } = found(isOwn ? printer : null, 'la impresora');
  const row: PrintJobRow = {
    ...job,
    id: newId(),
    tenantId,
    branchId,
    status: 'PENDING',
    attempts: 0,
    maxAttempts: MAX_ATTEMPTS,
    errorMessage: null,
    createdAt: service.clock.iso(),
  };
  return view(put(service.state.printJobs, row));
}

/** Its screens show the order. The ticket of a sale is printed by the till that made it. */
export function sendToKitchen(service: Service, order: Order): void {
  // Orders from other channels have no till to print their ticket, so it is queued here.
  if (order.channel !== 'POS') queueKitchenTicket(service, order);
  tellKitchen(service, order, 'kds:order_incoming');
}

/** Nobody will send on what waits, once a branch reviews no more. */
export function endReviews(service: Service, branchId: string): void {
  for (const order of service.state.orders.values()) {
    if (order.locationId !== branchId || !waitsForReview(order)) continue;
    // Cleared before the order is sent on, so that whatever reads it on the way no longer finds it
    // waiting.
    order.awaitsReview = false;
    sendToKitchen(service, order);
  }
}

/** Those of guests have switches of their own, which may be open. */
const CHANNEL_SWITCHES = {
  POS: 'autoprintKitchenTicket',
  ONLINE: 'webAutoprintKitchenTicket',
  QR: 'qrAutoprintKitchenTicket',
  KIOSK: 'kioskAutoprintKitchenTicket',
} as const;

/** Accepted orders and later rounds reach the kitchen by themselves, unless the branch doesn't want them on paper. */
export function queueKitchenTicket(service: Service, order: Order, round?: OrderItem[]): void {
  // Without a `round` the ticket is for the whole order. Later rounds get paper only where the
  // settings say so.
  if (round && !service.settings.queuesRounds) return;
  const settings = service.state.branches.get(order.locationId)?.settings;
  // The channel's own switch decides whenever it is set, also when it is off. Only one that was
  // never set falls back to the general switch: a QR order with its switch at false gets no
  // ticket, even if the general one is on.
  const isWanted =
    settings?.[CHANNEL_SWITCHES[order.channel]] ?? isSwitchedOn(settings, 'autoprintKitchenTicket');
  if (!isWanted) return;
  // One job for each paper, so one order may queue several, or none.
  for (const { printerId, paper } of kitchenPapers(service, order, round)) {
    const job = {
      printerId,
      orderId: order.id,
      type: 'COMANDA_COCINA',
      payloadJson: paper,
    } as const;
    addPrintJob(service, order.tenantId, job);
  }
}

/** The queue between the devices that order a print and those that have the printer. */
export const printJobs: Flow = (api, service) => {
  const jobs = (c: Request) => rowsOf(service.state.printJobs, c.get('caller').tenant.id);

  /** Moves a job on, unless somebody has done so before. */
  const move = (c: Request, from: PrintJobStatus[], changes: Partial<PrintJobRow>) => {
    const known = service.state.printJobs.get(c.req.param('id') ?? '');
    const job = recordAsked(c, known, 'el trabajo de impresión');
    // Nothing is awaited between this check and the change below, so no other request can come in
    // between. Of two devices that send the same job, the second finds it SENT and gets the 409.
    if (!from.includes(job.status)) {
      throw new Refusal(409, 'PRINT_JOB_WRONG_STATUS', 'Otro equipo ya tomó este trabajo.');
    }
    return c.json(view(Object.assign(job, changes)));
  };

  // A failed job shows at once, an open one after more than two minutes. The time runs from
  // `createdAt`, which a retry doesn't renew, so an old job that is retried stays on the list
  // until it is printed or cancelled.
  const needsAttention = ({ status, createdAt }: PrintJobRow) =>
    status === 'FAILED' ||
    (['PENDING', 'SENT'].includes(status) &&
      service.clock.now().getTime() - Date.parse(createdAt) > PATIENCE_MS);

  api.get('/print-jobs', (c) => {
    // Without a `branchId` this list keeps to the caller's branch.
    const { status, printerId, branchId = branchOf(c.get('caller')) } = c.req.query();
    const rows = jobs(c)
      .filter((job) => job.branchId === branchId)
      .filter((job) => !status || job.status === status)
      .filter((job) => !printerId || job.printerId === printerId);
    return c.json(pageOf(c, rows.map(view)));
  });

  api.get('/print-jobs/needs-attention', (c) => {
    const { branchId } = c.req.query();
    // Without a `branchId` this one covers all branches of the tenant.
    const rows = jobs(c).filter((job) => !branchId || job.branchId === branchId);
    return c.json(rows.filter(needsAttention).map(view));
  });

  api.post('/print-jobs', async (c) => {
    const caller = c.get('caller');
    need(caller, 'POS_CREATE_ORDER', 'POS_REPRINT_RECEIPT', 'POS_REPRINT_KITCHEN_TICKET');
    const job = await readBody(c, creation);
    recordHere(caller, service.state.printers.get(job.printerId), 'la impresora');
    return c.json(addPrintJob(service, caller.tenant.id, job), 201);
  });

  api.post('/print-jobs/:id/send', (c) => {
    // Counts this attempt on top of the earlier ones, which a retry keeps: the second sending
    // makes it 2. If the move is refused, the number is not stored.
    const attempts = (service.state.printJobs.get(c.req.param('id'))?.attempts ?? 0) + 1;
    return move(c, ['PENDING'], { status: 'SENT', attempts });
  });

  api.post('/print-jobs/:id/printed', (c) => move(c, ['SENT'], { status: 'PRINTED' }));

  api.post('/print-jobs/:id/fail', async (c) => {
    // The body is read before the move, so the status is checked only once nothing more has to be
    // waited for.
    const { errorMessage = null } = await readBody(c, failure);
    return move(c, ['SENT'], { status: 'FAILED', errorMessage });
  });

  api.post('/print-jobs/:id/retry', (c) =>
    move(c, ['FAILED'], { status: 'PENDING', errorMessage: null }),
  );

  api.post('/print-jobs/:id/resolve', async (c) => {
    const { printed } = await readBody(c, resolution);
    // Closes by hand a job in any open status. Neither PRINTED nor CANCELLED is a status that a
    // move here starts from, so both are final.
    return move(c, ['PENDING', 'SENT', 'FAILED'], { status: printed ? 'PRINTED' : 'CANCELLED' });
  });
};
