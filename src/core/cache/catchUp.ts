import type { Query, QueryClient, QueryKey } from '@tanstack/react-query';

/** Between two readings of a list, the next page and a slow line get their turn. */
const PAUSE_MS = 400;

type Plan = {
  /** The least time since the last reading. */
  pause: number;
  timer?: ReturnType<typeof setTimeout>;
};

const plans = new WeakMap<Query, Plan>();

/**
 * Reads the lists of a family again after an event. A reading under way is finished first and done once
 * more: begun anew with every event, none would ever end in a full house.
 */
export function catchUp(client: QueryClient, family: QueryKey, pause = PAUSE_MS) {
  for (const query of client.getQueryCache().findAll({ queryKey: family })) {
    query.invalidate();
    const earlier = plans.get(query);
    plans.set(query, { ...earlier, pause: Math.min(pause, earlier?.pause ?? pause) });
    readInTurn(query);
  }
}

function readInTurn(query: Query) {
  const plan = plans.get(query);
  if (!plan) return;
  clearTimeout(plan.timer);
  if (query.promise) {
    void query.promise.catch(() => undefined).then(() => readInTurn(query));
    return;
  }
  const { dataUpdatedAt, errorUpdatedAt } = query.state;
  const age = Date.now() - Math.max(dataUpdatedAt, errorUpdatedAt);
  // Below zero, the device's clock was set back, by a second or by hours.
  if (age >= 0 && age < plan.pause) {
    plan.timer = setTimeout(() => readInTurn(query), plan.pause - age);
    return;
  }
  plans.delete(query);
  // Its screen tells of a failure. What no screen shows is read when one does.
  if (query.isActive()) void query.fetch().catch(() => undefined);
  else query.invalidate();
}
