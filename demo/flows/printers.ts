/*
 * Answers requests about printers: it lists those of the caller's branch, restores one, queues a
 * test job, and has addCollection set up create, change and remove from one description. The
 * routes here that name a printer by id go through printerNamed, which checks the permission
 * before it looks anything up. They share the rows in service.state.printers, and view strips the
 * tenant, the branch and the deletion date from a printer before it is sent.
 */
import { z } from 'zod';
import { branchOf, need } from '../engine/access';
import { addCollection } from '../engine/collection';
import { recordAsked } from '../engine/recordHere';
import type { Flow, Request } from '../engine/service';
import type { PrinterRow } from '../records/printing';
import { rowsOf } from '../state';
import { addPrintJob } from './printJobs';

/**
 * Strict, so a body that brings its own branchId or isActive is refused and cannot override the
 * defaults below. The trim runs before min, so a name of blanks fails.
 */
const printerBody = z.strictObject({
  name: z.string().trim().min(1).max(120),
  type: z.enum(['NETWORK', 'BLUETOOTH']),
  connectionType: z.enum(['WIFI', 'ETHERNET', 'CLOUD', 'BLUETOOTH', 'USB']),
  paperWidth: z.enum(['MM_80', 'MM_58']).optional(),
  ipAddress: z.string().max(60).optional(),
  hasAutoCutter: z.boolean().optional(),
  isDefault: z.boolean().optional(),
  printStation: z.string().max(60).nullable().optional(),
});

const view = ({ tenantId, branchId, deletedAt, ...printer }: PrinterRow) => printer;

/** The printers of a branch, where print jobs go. */
export const printers: Flow = (api, service) => {
  const printerNamed = (c: Request) => {
    need(c.get('caller'), 'SETTINGS_PRINTERS_EDIT');
    return recordAsked(c, service.state.printers.get(c.req.param('id') ?? ''), 'la impresora');
  };

  api.get('/printers', (c) => {
    const caller = c.get('caller');
    need(
      caller,
      'SETTINGS_PRINTERS_VIEW',
      'SETTINGS_PRINTERS_CONNECT',
      'POS_CREATE_ORDER',
      'BRANCH_SETTINGS_EDIT',
    );
    const rows = rowsOf(service.state.printers, caller.tenant.id);
    const isListed = (row: PrinterRow) => row.branchId === branchOf(caller) && !row.deletedAt;
    return c.json(rows.filter(isListed).map(view));
  });

  // Object.assign writes into the record that printerNamed returned and passes that same object on
  // to view. With deletedAt null, the row meets the list's filter again.
  api.post('/printers/:id/restore', (c) =>
    c.json(view(Object.assign(printerNamed(c), { deletedAt: null }))),
  );

  api.post('/printers/:id/test', (c) => {
    const { id } = printerNamed(c);
    const job = { printerId: id, orderId: null, type: 'TEST', payloadJson: {} } as const;
    return c.json(addPrintJob(service, c.get('caller').tenant.id, job), 201);
  });

  addCollection<PrinterRow>(api, service, {
    path: 'printers',
    what: 'la impresora',
    rows: (state) => state.printers,
    isLocal: true,
    body: printerBody,
    defaults: (caller) => ({
      branchId: branchOf(caller),
      name: '',
      type: 'NETWORK',
      connectionType: 'WIFI',
      paperWidth: 'MM_80',
      hasAutoCutter: true,
      isDefault: false,
      isActive: true,
      printStation: null,
    }),
    view,
    may: {
      create: ['SETTINGS_PRINTERS_EDIT', 'SETTINGS_PRINTERS_CONNECT'],
      change: ['SETTINGS_PRINTERS_EDIT', 'SETTINGS_PRINTERS_CONNECT'],
      remove: 'SETTINGS_PRINTERS_EDIT',
    },
  });
};
