/*
 * Keeps payment methods on two levels: those of the whole tenant, and a record per branch that
 * says whether and with what surcharge the branch takes one. A new tenant method gets a record in
 * each of the tenant's branches, while later edits leave those records alone. The branch routes
 * first resolve the branch from the path and then, through it, the record. Other flows read the
 * records through branchMethodOf and must cope with there being none.
 */
import { z } from 'zod';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import {
  type BranchPaymentMethod,
  PAYMENT_METHOD_TYPES,
  type PaymentMethod,
} from '../records/catalog';
import { openBranchMethod, PLAIN_METHOD } from '../seed/branchPaymentMethods';
import { findIn, put, rowsOf, type State } from '../state';

const MAY_EDIT = 'SETTINGS_PAYMENT_METHODS_EDIT';

/**
 * Every field is optional because a PATCH sends only what changes. surchargeValue may arrive as
 * number or text and is stored as text with two decimals, so "2.5" becomes "2.50".
 */
const branchMethodBody = z.strictObject({
  isEnabled: z.boolean().optional(),
  availableForTakeaway: z.boolean().optional(),
  availableForDelivery: z.boolean().optional(),
  surchargeEnabled: z.boolean().optional(),
  surchargeMode: z.enum(['PERCENT', 'FIXED']).optional(),
  surchargeValue: z.coerce
    .number()
    .min(0)
    .transform((value) => value.toFixed(2))
    .optional(),
  surchargeApplication: z.enum(['PRE_TAX', 'POST_TAX']).optional(),
  surchargeIsTaxable: z.boolean().optional(),
  surchargeLabel: z.string().min(1).nullable().optional(),
});
/**
 * Only creation accepts the two ids. A PATCH that names them is refused by the strict schema, so a
 * record can't move to another branch or method.
 */
const newBranchMethod = branchMethodBody.extend({
  locationId: z.string(),
  posPaymentMethodId: z.string(),
});

/** Undefined where the branch takes the method like any other. */
export const branchMethodOf = (state: State, locationId: string, posPaymentMethodId: string) =>
  findIn(
    state.branchPaymentMethods,
    (one) => one.locationId === locationId && one.posPaymentMethodId === posPaymentMethodId,
  );

const view = ({ tenantId, ...method }: BranchPaymentMethod) => method;

/**
 * The method's own id is left out, so saving it under its present name passes. Deleted methods go
 * on holding their names and get a code of their own, which lets the client tell the two cases
 * apart. Names are compared exactly, including upper and lower case.
 */
function refuseSameName(next: PaymentMethod, { paymentMethods }: State): void {
  const isSame = ({ id, tenantId, name }: PaymentMethod) =>
    id !== next.id && tenantId === next.tenantId && name === next.name;
  const other = findIn(paymentMethods, isSame);
  if (!other) return;
  const code = other.deletedAt ? 'NAME_HELD_BY_DELETED' : 'NAME_DUPLICATE';
  throw new Refusal(409, `POS_PAYMENT_METHOD_${code}`, 'Ya hay un método con ese nombre.');
}

/** The tenders of the business, and how each branch takes them. */
export const paymentMethods: Flow = (api, service) => {
  addCollection<PaymentMethod>(api, service, {
    path: 'pos-payment-methods',
    what: 'el método de pago',
    rows: (state) => state.paymentMethods,
    body: z.strictObject({
      name: z.string().min(1),
      type: z.enum(PAYMENT_METHOD_TYPES),
      isActive: z.boolean().optional(),
    }),
    defaults: () => ({ name: '', type: 'OTHER', isActive: true }),
    ignored: ['locationId'],
    may: { create: MAY_EDIT, change: MAY_EDIT, remove: MAY_EDIT },
    check: refuseSameName,
    notDeleted: 'POS_PAYMENT_METHOD_NOT_DELETED',
    // Runs on for new methods only. Opening the records again on each change would add further
    // ones next to those the branches have already set up.
    saved(method, _caller, isNew) {
      if (!isNew) return;
      for (const branch of rowsOf(service.state.branches, method.tenantId)) {
        put(service.state.branchPaymentMethods, openBranchMethod(branch, method));
      }
    },
  });

  /** In which the caller's rights count, whatever branch they work in. */
  const branchNamed = (c: Request, ...rights: PermissionKey[]) => {
    const caller = c.get('caller');
    const branch = service.state.branches.get(c.req.param('branchId') ?? '');
    // A branch of another tenant is treated as if it weren't there, so both cases get the same
    // answer.
    const own = found(branch?.tenantId === caller.tenant.id ? branch : null, 'la sucursal');
    // The rights are checked against a copy of the caller placed in the branch from the path.
    // Without rights, as when listing, belonging to the tenant is enough.
    if (rights.length) need({ ...caller, branchId: own.id }, ...rights);
    return own;
  };
  const methodNamed = (c: Request) => {
    const { id } = branchNamed(c, MAY_EDIT);
    const method = service.state.branchPaymentMethods.get(c.req.param('id') ?? '');
    // The record must belong to the branch in the path; otherwise rights in one branch would open
    // the records of another.
    return found(method?.locationId === id ? method : null, 'el método de pago');
  };

  api.get('/locations/:branchId/payment-methods', (c) => {
    const { id } = branchNamed(c);
    const methods = [...service.state.branchPaymentMethods.values()];
    return c.json(methods.filter(({ locationId }) => locationId === id).map(view));
  });

  api.post('/locations/:branchId/payment-methods', async (c) => {
    const { id: locationId, tenantId } = branchNamed(c, MAY_EDIT);
    const body = await readBody(c, newBranchMethod);
    // branchMethodOf answers a single record, so a branch may hold only one for each method.
    if (branchMethodOf(service.state, locationId, body.posPaymentMethodId)) {
      throw new Refusal(409, 'BRANCH_PAYMENT_METHOD_DUPLICATE', 'La sucursal ya tiene el método.');
    }
    // Later spreads win: the body replaces the defaults, and id, tenant and branch replace
    // whatever the body says. The body must contain a locationId, but the branch in the path is
    // the one that counts.
    const method = { ...PLAIN_METHOD, ...body, id: newId(), tenantId, locationId };
    return c.json(view(put(service.state.branchPaymentMethods, method)), 201);
  });

  api.patch('/locations/:branchId/payment-methods/:id', async (c) => {
    const method = methodNamed(c);
    // Fields missing from the body keep their values, as only the keys that were sent are copied
    // onto the stored record.
    return c.json(view(Object.assign(method, await readBody(c, branchMethodBody))));
  });

  api.delete('/locations/:branchId/payment-methods/:id', (c) => {
    // Removing the record doesn't stop the branch from taking the method, since methodAtBranch
    // reads a missing record as enabled. Only isEnabled set to false does that; what goes with the
    // record is its surcharge.
    service.state.branchPaymentMethods.delete(methodNamed(c).id);
    return c.body(null, 204);
  });
};
