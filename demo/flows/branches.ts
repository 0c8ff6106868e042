import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found } from '../engine/refusal';
import type { Caller, Flow } from '../engine/service';
import { defaultSettings } from '../seed/businesses';
import { type Branch, put, rowsOf } from '../state';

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
const changes = z.strictObject(fields).partial();
const creation = changes.required({ name: true });

function branchView({ tenantId, settings, taxMode, deletedAt, ...branch }: Branch) {
  return branch;
}

export const branches: Flow = (api, service) => {
  const branchNamed = ({ tenant }: Caller, id: string): Branch => {
    const branch = service.state.branches.get(id);
    return found(branch?.tenantId === tenant.id ? branch : null, 'la sucursal');
  };

  api.get('/branches', (c) => {
    const wanted = ['isActive', 'isOpen'] as const;
    const rows = rowsOf(service.state.branches, c.get('caller').tenant.id)
      .filter((branch) => !branch.deletedAt)
      .filter((branch) =>
        wanted.every((key) => {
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
      settings: { ...defaultSettings, ticketHeaderText: null, customerWhatsappNumber: null },
      deletedAt: null,
    });
    return c.json(branchView(branch), 201);
  });

  api.get('/branches/:id', (c) =>
    c.json(branchView(branchNamed(c.get('caller'), c.req.param('id')))),
  );

  api.patch('/branches/:id', async (c) => {
    need(c.get('caller'), PERMISSIONS.BRANCH_EDIT);
    const branch = branchNamed(c.get('caller'), c.req.param('id'));
    return c.json(branchView(Object.assign(branch, await readBody(c, changes))));
  });

  api.delete('/branches/:id', (c) => {
    need(c.get('caller'), PERMISSIONS.BRANCH_DELETE);
    branchNamed(c.get('caller'), c.req.param('id')).deletedAt = service.clock.iso();
    return c.body(null, 204);
  });

  api.patch('/branches/:id/restore', (c) => {
    need(c.get('caller'), PERMISSIONS.BRANCH_EDIT);
    const branch = branchNamed(c.get('caller'), c.req.param('id'));
    return c.json(branchView(Object.assign(branch, { deletedAt: null })));
  });

  api.get('/branches/:id/settings', (c) =>
    c.json(branchNamed(c.get('caller'), c.req.param('id')).settings),
  );

  api.patch('/branches/:id/settings', async (c) => {
    need(c.get('caller'), PERMISSIONS.BRANCH_SETTINGS_EDIT);
    const branch = branchNamed(c.get('caller'), c.req.param('id'));
    return c.json(
      Object.assign(branch.settings, await readBody(c, z.record(z.string(), z.unknown()))),
    );
  });
};

const withoutNulls = (record: Record<string, unknown>): Partial<Branch> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null));
