import type { MiddlewareHandler } from 'hono';
import { API_ROOT } from './apiRoot';
import { hasOrder } from './listOrder';
import type { Env, Service } from './service';
import { writeOut } from './writeOut';

/** The flows answer in one way. What leaves is as this service does it. */
export const answerByHabit =
  ({ settings }: Service): MiddlewareHandler<Env> =>
  async (c, next) => {
    c.set('settings', settings);
    await next();
    const { shufflesLists, writesShortAmounts, leavesOutNulls } = settings;
    if (!shufflesLists && !writesShortAmounts && !leavesOutNulls) return;
    if (!c.res.headers.get('Content-Type')?.startsWith('application/json')) return;
    const path = c.req.path.slice(API_ROOT.length + 1);
    const body: unknown = await c.res.json();
    const isMixed = shufflesLists && c.req.method === 'GET' && !hasOrder(path);
    const answer = writeOut(settings, path, isMixed ? turnedRound(body) : body);
    c.res = new Response(JSON.stringify(answer), c.res);
  };

/** A list that comes whole. Pages are cut from one that is turned round already, and a record may have items, too. */
function turnedRound(body: unknown): unknown {
  if (Array.isArray(body)) return body.reverse();
  const { items, ...others } = (body ?? {}) as { items?: unknown };
  const isList = Array.isArray(items) && Object.keys(others).length === 0;
  return isList ? { items: items.reverse() } : body;
}
