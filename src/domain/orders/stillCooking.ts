import type { QueryClient } from '@tanstack/react-query';
import { serviceNow } from '@/core/dates/serviceClock';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';
import { isServed } from './alreadyServed';
import { deliveryByOrderQuery } from './couriers/courierQueries';
import { endsOnTheWay } from './couriers/mayHandOver';
import { areScreensOnlyRead } from './onlyReadScreens';
import { hasGrownSinceStep, lastSeenBeforeStep } from './statusBefore';
import type { PosOrder, PosOrderItem } from './types';
import type { OnScreens } from './unfinishedDishes';
import { waitsForReview } from './waitsForReview';

/** What the kitchen may still have to make of an order that somebody is about to hand over or to close. */
type StillCooking = {
  /** They aren't ready on its screens. */
  dishes: readonly PosOrderItem[];
  /** They came after whoever called the order ready. */
  added: readonly PosOrderItem[];
  /** Why it may not be ready, for who can't read the screens. */
  doubt: string | null;
  /** No cook has begun any of it, as far as anybody can tell. */
  isUnmarked: boolean;
};

const NOTHING: StillCooking = { dishes: [], added: [], doubt: null, isUnmarked: false };

/** Until then, whoever has come for a pickup may be early. */
const PICKUP_COOKS_MS = 10 * 60_000;

/** The service writes an order and its dishes within this. */
const CHANGE_MS = 1000;

export function stillCooking(
  client: QueryClient,
  order: PosOrder,
  { action, onScreens }: { action: string; onScreens: OnScreens | null },
): StillCooking {
  // Its guests have it. The service may leave the order as it was before a courier's trip.
  const trip = client.getQueryData(deliveryByOrderQuery(order.id).queryKey);
  if (order.status === 'DELIVERED' || trip?.status === 'DELIVERED') return NOTHING;
  // Whoever hands it over is asked whether its customer has it, and that tells of the kitchen, too.
  if (action !== 'ready' && endsOnTheWay(order, trip)) return NOTHING;
  const settings = knownBranchSettings(client, order.locationId);
  const isHeldBack = waitsForReview(order, settings);
  const unfinished = dishesToCook(order).filter(
    ({ id }) => isHeldBack || onScreens?.unfinished.has(id),
  );
  if (onScreens?.isBegun) return { ...NOTHING, dishes: unfinished };
  const added = addedSinceLastStep(order);
  if (onScreens && order.status === 'READY') {
    // Somebody has called it ready without touching the screens.
    return { ...NOTHING, dishes: unfinished.filter((item) => added.includes(item)) };
  }
  // That is how people tell where nobody touches them.
  const mayAsk = action !== 'ready' && !areScreensOnlyRead(order);
  return {
    dishes: mayAsk ? unfinished : [],
    added: onScreens || cooksHavePapers(settings) ? [] : added,
    doubt:
      mayAsk && !onScreens && !isHeldBack && waitsForCooks(order, settings)
        ? doubtOf(order, action)
        : null,
    isUnmarked: true,
  };
}

/** Some were served before the service had their order. */
const dishesToCook = ({ items }: PosOrder) => items.filter((item) => !isServed(item));

/** The step that the order took last can't have covered them, as far as this device knows when that was. */
function addedSinceLastStep({ id, items, createdAt }: PosOrder) {
  const since = Date.parse(lastSeenBeforeStep(id) ?? createdAt) + CHANGE_MS;
  return items.filter((item) => Date.parse(item.createdAt) > since || hasGrownSinceStep(id, item));
}

/** The switch alone says nothing: it is on from the beginning, also where cooks have only screens. */
export const cooksHavePapers = (settings: BranchSettings | undefined) =>
  Boolean(settings?.defaultKitchenPrinterId) && isSwitchedOn(settings, 'autoprintKitchenTicket');

/** Where the service closes a paid order by itself once it is cooked, one that is still open isn't. */
const waitsForCooks = (order: PosOrder, settings: BranchSettings | undefined) =>
  settings?.posOrderCompletionMode === 'AUTO_UNLESS_IN_KITCHEN' &&
  isSwitchedOn(settings, 'kdsEnabled') &&
  dishesToCook(order).length > 0;

function doubtOf({ status, createdAt }: PosOrder, action: string) {
  if (status === 'AWAITING_PICKUP') {
    const isEarly = serviceNow() - Date.parse(createdAt) < PICKUP_COOKS_MS;
    return isEarly ? 'El pedido entró hace menos de 10 minutos, y puede estar en cocina.' : null;
  }
  const isOpen = status === 'PENDING' || status === 'PREPARING';
  return action === 'complete' && isOpen ? 'El pedido todavía no figura listo en cocina.' : null;
}
