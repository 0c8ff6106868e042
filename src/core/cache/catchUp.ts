import {
  focusManager,
  matchQuery,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { FAMILIES_FOR_PEOPLE } from './queryKeys';

/** Between two readings of a list, the next page and a slow line get their turn. */
const PAUSE_MS = 400;
/** What could not be read is tried again after so long, however seldom it is read otherwise. */
const RETRY_MS = 10_000;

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
    plan(query, pause);
  }
}

/** After news that are on the screen already, reads its lists so long after the last time, in case others went missing. */
export function checkLater(client: QueryClient, family: QueryKey, pause: number) {
  const shown = client.getQueryCache().findAll({ queryKey: family, type: 'active' });
  for (const query of shown) plan(query, pause);
}

function plan(query: Query, pause: number) {
  const earlier = plans.get(query);
  plans.set(query, { ...earlier, pause: Math.min(pause, earlier?.pause ?? pause) });
  readInTurn(query);
}

function readInTurn(query: Query) {
  const planned = plans.get(query);
  if (!planned) return;
  clearTimeout(planned.timer);
  if (query.promise) {
    void query.promise.catch(() => undefined).then(() => readInTurn(query));
    return;
  }
  const { dataUpdatedAt, errorUpdatedAt } = query.state;
  const pause = errorUpdatedAt > dataUpdatedAt ? Math.min(planned.pause, RETRY_MS) : planned.pause;
  const age = Date.now() - Math.max(dataUpdatedAt, errorUpdatedAt);
  // Below zero, the device's clock was set back, by a second or by hours.
  if (age >= 0 && age < pause) {
    planned.timer = setTimeout(() => readInTurn(query), pause - age);
    return;
  }
  plans.delete(query);
  // Its screen tells of a failure. What nobody sees is read when somebody does.
  if (query.isActive() && isInSight(query)) void query.fetch().catch(() => undefined);
  else query.invalidate();
}

const isInSight = (query: Query) =>
  focusManager.isFocused() ||
  !FAMILIES_FOR_PEOPLE.some((queryKey) => matchQuery({ queryKey }, query));
