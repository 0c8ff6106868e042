/*
 * Lists, creates, edits, deletes and restores the branches of a business, and serves their
 * settings. Its branchInPath is also how other flows turn the id of a path into a branch the
 * caller may act on. Branches are live records in the shared state: handlers change them in place,
 * and whoever reads them next sees the change. Deleting only sets a date; the list hides such a
 * branch, while the lookup by id still finds it, which restoring depends on.
 */
import { z } from 'zod';
import { PERMISSIONS, type PermissionKey } from '@/core/permissions/permissionKeys';
import type { BranchSettings } from '@/domain/branches/types';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import { openBranchMethod } from '../seed/branchPaymentMethods';
import { defaultSettings, undecidedSettings } from '../seed/businesses';
import { type Branch, put, rowsOf } from '../state';
import { endReviews } from './printJobs';

const optionalText = z.string().nullish();
const fields = {
  name: z.string().min(1),
  code: optionalText,
  address: optionalText,
  city: optionalText,
  region: optionalText,
  country: z.enum(['CL', 'BO']),
  phone: optionalText,
  email: optionalText,
  timeZone: z.string(),
  openingHoursJson: z.unknown(),
  slug: optionalText,
  storefrontEnabled: z.boolean(),
  isActive: z.boolean(),
  isOpen: z.boolean(),
};
/**
 * Strict, so a key outside the list is refused. That keeps id, tenantId and deletedAt out of the
 * Object.assign that applies an edit.
 */
const changes = z.strictObject(fields).partial();
const creation = changes.required({ name: true });

/**
 * Names what is held back and sends the rest, so a field added to Branch reaches clients until it
 * is listed here.
 */
function branchView({ tenantId, settings, setupCompletedAt, deletedAt, ...branch }: Branch) {
  return branch;
}

/**
 * A setting can be changed by clients only if the defaults have a key for it. The cast satisfies
 * z.enum, which wants a list known to have at least one entry.
 */
const settingKeys = Object.keys(defaultSettings) as [keyof BranchSettings];
const settingChanges = z.partialRecord(z.enum(settingKeys), z.unknown());

/** The branch of the path, in which the caller's rights count whatever branch they work in. */
export function branchInPath({ state }: Service, c: Request, ...rights: PermissionKey[]): Branch {
  const caller = c.get('caller');
  const branch = state.branches.get(c.req.param('id') ?? '');
  // A branch of another business is reported just like an unknown id, before any right is looked
  // at. Deleted branches pass.
  const own = found(branch?.tenantId === caller.tenant.id ? branch : null, 'la sucursal');
  // Swaps the branch in a copy, so the caller kept on the request stays as it was.
  if (rights.length) need({ ...caller, branchId: own.id }, ...rights);
  return own;
}

export const branches: Flow = (api, service) => {
  api.get('/branches', (c) => {
    const wanted = ['isActive', 'isOpen'] as const;
    const rows = rowsOf(service.state.branches, c.get('caller').tenant.id)
      .filter((branch) => !branch.deletedAt)
      .filter((branch) =>
        wanted.every((key) => {
          // Query values are text, so the flag is compared as text: isOpen=false keeps the closed
          // branches, a missing parameter filters nothing, and a value such as 1 matches no
          // branch.
          const value = c.req.query(key);
          return value === undefined || value === String(branch[key]);
        }),
      );
    return c.json(pageOf(c, rows.map(branchView)));
  });

  api.post('/branches', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.BRANCH_CREATE);
    const body = await readBody(c, creation);
    // The order of the spread decides who wins: defaults first, then what the client sent, then
    // the fields it may not choose. The settings must be a new object for each branch, because
    // they are later edited in place and a shared one would carry the edits of one branch into the
    // others.
    const branch = put(service.state.branches, {
      country: 'CL',
      timeZone: tenant.timeZone,
      openingHoursJson: null,
      storefrontEnabled: false,
      isActive: true,
      isOpen: true,
      ...withoutNulls(body),
      name: body.name,
      id: newId(),
      tenantId: tenant.id,
      settings: {
        ...defaultSettings,
        ...undecidedSettings,
        taxMode: tenant.taxMode,
        acceptsOnlineOrders: false,
        customerWhatsappNumber: null,
      },
      setupCompletedAt: null,
      deletedAt: null,
    });
    // Runs after the branch is stored, as each row is built from the finished branch and one
    // method of the business.
    for (const method of rowsOf(service.state.paymentMethods, tenant.id)) {
      put(service.state.branchPaymentMethods, openBranchMethod(branch, method));
    }
    return c.json(branchView(branch), 201);
  });

  api.get('/branches/:id', (c) => c.json(branchView(branchInPath(service, c))));

  api.patch('/branches/:id', async (c) => {
    const branch = branchInPath(service, c, PERMISSIONS.BRANCH_EDIT);
    // Omitted keys keep their value, but unlike at creation a null is written and clears the
    // field. The stored object itself is changed, so no put is needed.
    return c.json(branchView(Object.assign(branch, await readBody(c, changes))));
  });

  api.delete('/branches/:id', (c) => {
    // The record and its settings stay in place, so restoring only has to clear the date.
    branchInPath(service, c, PERMISSIONS.BRANCH_DELETE).deletedAt = service.clock.iso();
    return c.body(null, 204);
  });

  api.patch('/branches/:id/restore', (c) => {
    const branch = branchInPath(service, c, PERMISSIONS.BRANCH_EDIT);
    return c.json(branchView(Object.assign(branch, { deletedAt: null })));
  });

  api.get('/branches/:id/settings', (c) => c.json(branchInPath(service, c).settings));

  api.patch('/branches/:id/settings', async (c) => {
    const { id, settings } = branchInPath(service, c, PERMISSIONS.BRANCH_SETTINGS_EDIT);
    Object.assign(settings, await readBody(c, settingChanges));
    // Looks at the merged result rather than the request, so reviews are ended on every edit that
    // leaves the setting off, even one that changes something else.
    if (!settings.requiresReviewBeforeFulfillment) endReviews(service, id);
    return c.json(settings);
  });
};

/**
 * Drops null but keeps false and empty text. It may stand below its use because handlers run only
 * after the module has loaded.
 */
const withoutNulls = (record: Record<string, unknown>): Partial<Branch> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));
