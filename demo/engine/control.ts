/*
 * Builds a small HTTP app through which tests steer a running service from another process. Bodies
 * are read with the schemas declared first, and the result goes to the switches, to the service
 * with its settings, clock and realtime links, or to the reset callback. Guest and supplier routes
 * call the same flow functions directly on the service, so what they do lands in its state. Routes
 * with nothing to tell answer 204, the others JSON.
 */
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { z } from 'zod';
import { callWaiter, onlineOrderBody, placeOnlineOrder, serviceCallBody } from '../flows/guests';
import { onlineOrderView } from '../flows/onlineOrders';
import { supplierConfirms } from '../flows/purchaseBook';
import { SITUATIONS, type Situation } from '../seed/situations';
import { readBody } from './body';
import { RULES, type Rules } from './habits';
import type { Env, Service } from './service';
import type { Switches } from './switches';

/**
 * Strict, so an unknown key is an error. That also keeps out `when`, `until` and `arrives`, which
 * hold functions or promises that JSON can't carry.
 */
const fault = z.strictObject({
  method: z.string().optional(),
  path: z.string(),
  times: z.number().optional(),
  delayMs: z.number().optional(),
  answer: z
    .strictObject({
      status: z.number(),
      body: z.unknown().optional(),
      headers: z.record(z.string(), z.string()).optional(),
    })
    .optional(),
  lose: z.enum(['request', 'answer', 'silence']).optional(),
  stepUpCode: z.string().optional(),
});
/**
 * Built from the keys of RULES, so a new rule can be switched here without another edit. The cast
 * restores the key names that `Object.fromEntries` loses.
 */
const rules = Object.fromEntries(
  (Object.keys(RULES) as (keyof Rules)[]).map((rule) => [rule, z.boolean().optional()]),
) as Record<keyof Rules, z.ZodOptional<z.ZodBoolean>>;
const settings = z.strictObject({
  ...rules,
  signInMode: z.enum(['account', 'legacy']).optional(),
  accessTokenSeconds: z.number().optional(),
  release: z
    .strictObject({
      minSupported: z.string().nullable(),
      latest: z.string().nullable(),
      downloadUrl: z.string().nullable(),
    })
    .optional(),
  now: z.iso.datetime().optional(),
  offline: z.boolean().optional(),
});
const event = z.strictObject({ event: z.string(), payload: z.unknown().optional() });
const confirmation = z.strictObject({
  poNumber: z.string(),
  /** By the name of the item, where it is less than was ordered. */
  quantities: z.record(z.string(), z.string()).optional(),
});
const link = z.strictObject({ as: z.enum(['network', 'server']).default('network') });
const situations = Object.keys(SITUATIONS) as [Situation, ...Situation[]];
const start = z.strictObject({ situation: z.enum(situations).optional() });

/** The test switches, for those who sit in another process. */
export function controlRoutes(
  service: Service,
  switches: Switches,
  reset: (situation?: Situation) => void,
): Hono<Env> {
  const control = new Hono<Env>();
  control.use(cors());
  // Whatever a route throws becomes a 400 with its message alone, even a Refusal that carries
  // another status such as 404.
  control.onError((error, c) => c.json({ message: error.message }, 400));

  control.post('/faults', async (c) => {
    switches.add(await readBody(c, fault));
    return c.body(null, 204);
  });
  control.patch('/settings', async (c) => {
    // `now` and `offline` are no settings, so they are split off before the rest is merged.
    // Settings that the body leaves out keep their values, but `release` is replaced whole.
    const { now, offline, ...changes } = await readBody(c, settings);
    Object.assign(service.settings, changes);
    if (now) service.clock.set(new Date(now));
    // Compared with undefined because false has a meaning: it ends an offline phase.
    if (offline !== undefined) switches.setOffline(offline);
    return c.json(service.settings);
  });
  control.post('/events', async (c) => {
    const { event: name, payload } = await readBody(c, event);
    service.realtime.emitToAll(name, payload);
    return c.body(null, 204);
  });
  control.post('/links/drop', async (c) => {
    service.realtime.dropLinks((await readBody(c, link)).as);
    return c.body(null, 204);
  });
  control.post('/reset', async (c) => {
    reset((await readBody(c, start)).situation);
    return c.body(null, 204);
  });
  control.get('/received', (c) => c.json(switches.received));
  control.delete('/received', (c) => {
    // Emptied in place, because the middleware goes on pushing to this same array.
    switches.received.length = 0;
    return c.body(null, 204);
  });
  control.post('/online-orders', async (c) => {
    const order = placeOnlineOrder(service, await readBody(c, onlineOrderBody));
    return c.json(onlineOrderView(service.state, order), 201);
  });
  control.post('/service-calls', async (c) =>
    c.json(callWaiter(service, await readBody(c, serviceCallBody)), 201),
  );
  control.post('/supplier-confirmations', async (c) => {
    supplierConfirms(service, await readBody(c, confirmation));
    return c.body(null, 204);
  });
  control.get('/mails', (c) => c.json(service.state.mails));
  return control;
}
