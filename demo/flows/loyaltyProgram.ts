/*
 * Serves a business's single loyalty program over HTTP, with its tiers and rules as lists inside
 * the program record. Zod schemas turn request bodies into the stored form, and the handlers write
 * them straight onto that record. Handlers that change an existing program reach it through
 * managed, which checks the permission and then looks up the caller's own program. loyaltyBook
 * reads the same record when an order earns.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { LoyaltyProgram } from '../records/loyalty';
import { put } from '../state';
import { programOf } from './loyaltyBook';

/**
 * Accepts a number or text and stores text with two decimals, so 1500 and "1500" both become
 * "1500.00".
 */
const amount = z
  .union([z.number(), z.string()])
  .transform((value) => new Decimal(value).toFixed(2));
const count = z.int().min(0);

/**
 * Type and earnBasis are absent here and added for creation, so a later change that carries either
 * is rejected by the strict schema.
 */
const settings = z.strictObject({
  name: z.string().min(1),
  isActive: z.boolean().optional(),
  pointsPerUnitSpent: z.number().min(0).optional(),
  unitAmount: amount.optional(),
  redemptionThreshold: count.optional(),
  pointValueAmount: amount.optional(),
  pointsExpiryDays: count.nullable().optional(),
  cashbackPercent: amount.nullable().optional(),
  dailyEarnPointCap: count.nullable().optional(),
  perOrderEarnPointCap: count.nullable().optional(),
});
const newProgram = settings.extend({
  type: z.enum(['POINTS', 'CASHBACK']),
  earnBasis: z.enum(['NET_PRE_TAX', 'SUBTOTAL', 'GROSS']),
});
const tier = z.strictObject({ name: z.string().min(1), minPoints: count, multiplier: amount });
const rule = z.strictObject({
  scope: z.enum(['PRODUCT', 'CATEGORY', 'ALL']),
  productId: z.string().nullable().optional(),
  categoryId: z.string().nullable().optional(),
  multiplier: amount.nullable().optional(),
});
/** Another scope has another target, or none. */
const retargeted = rule
  .partial()
  .transform((changes) =>
    changes.scope ? { productId: null, categoryId: null, ...changes } : changes,
  );
/**
 * The kind of a rule is set at creation; the schema for changes doesn't know ruleType.
 */
const newRule = rule.extend({ ruleType: z.enum(['EXCLUSION', 'EARN_MULTIPLIER', 'EARN_LIMIT']) });

/**
 * Null caps mean no cap when points are booked, and a null cashbackPercent counts as 0.
 */
const defaults = {
  isActive: true,
  pointsPerUnitSpent: 1,
  unitAmount: '1000.00',
  redemptionThreshold: 0,
  pointValueAmount: '1.00',
  pointsExpiryDays: null,
  cashbackPercent: null,
  dailyEarnPointCap: null,
  perOrderEarnPointCap: null,
};

const view = ({ id, tenantId, ...program }: LoyaltyProgram) => program;

export const loyaltyProgram: Flow = (api, service) => {
  const current = (c: Request) =>
    found(programOf(service.state, c.get('caller').tenant.id), 'el programa');
  // The permission comes first, so a caller without it learns nothing about whether a program
  // exists.
  const managed = (c: Request) => {
    need(c.get('caller'), 'LOYALTY_MANAGE');
    return current(c);
  };

  api.get('/loyalty/programs/current', (c) => c.json(view(current(c))));
  api.get('/loyalty/programs/current/rules', (c) => c.json(current(c).rules));

  api.post('/loyalty/programs', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), 'LOYALTY_MANAGE');
    if (programOf(service.state, tenant.id)) {
      throw new Refusal(409, 'LOYALTY_PROGRAM_EXISTS', 'El negocio ya tiene un programa.');
    }
    // Later spreads win: the body overrides the defaults, and the identity and empty lists come
    // last.
    const program = put(service.state.loyaltyPrograms, {
      ...defaults,
      ...(await readBody(c, newProgram)),
      id: newId(),
      tenantId: tenant.id,
      tiers: [],
      rules: [],
    });
    return c.json(view(program), 201);
  });

  // The permission is checked before the body is read, and a body that fails to parse leaves the
  // program untouched.
  api.patch('/loyalty/programs/current', async (c) =>
    c.json(view(Object.assign(managed(c), await readBody(c, settings.partial())))),
  );

  api.post('/loyalty/programs/current/tiers', async (c) => {
    const created = { id: newId(), ...(await readBody(c, tier)) };
    managed(c).tiers.push(created);
    return c.json(created, 201);
  });

  api.post('/loyalty/programs/current/rules', async (c) => {
    // The nulls come before the body, so fields that were left out are stored as null and not as
    // missing.
    const created = {
      id: newId(),
      productId: null,
      categoryId: null,
      multiplier: null,
      ...(await readBody(c, newRule)),
    };
    managed(c).rules.push(created);
    return c.json(created, 201);
  });

  // Registers the same change and delete routes for both lists; they differ in the schema of the
  // body.
  for (const [part, body] of [
    ['tiers', tier.partial()],
    ['rules', retargeted],
  ] as const) {
    const named = (c: Request) =>
      found(
        managed(c)[part].find(({ id }) => id === c.req.param('id')),
        'el registro',
      );
    // For a rule, sending scope CATEGORY with a categoryId clears productId, while a change
    // without scope keeps both targets.
    api.patch(`/loyalty/programs/current/${part}/:id`, async (c) =>
      c.json(Object.assign(named(c), await readBody(c, body))),
    );
    api.delete(`/loyalty/programs/current/${part}/:id`, (c) => {
      // Looks the entry up first, because the filter below would pass over an unknown id in
      // silence.
      const { id } = named(c);
      const program = managed(c);
      Object.assign(program, { [part]: program[part].filter((one) => one.id !== id) });
      return c.body(null, 204);
    });
  }
};
