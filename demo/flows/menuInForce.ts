/*
 * Works out which menu a branch sells from at this moment and refuses sales outside it. Dates,
 * weekdays and minutes are all taken in the branch's own time zone. refuseOffMenu builds on
 * menuInForce and lets a sale through when there is no menu or the menu is empty.
 */
import { isoDateInTz, offsetAt } from '@/core/dates/dates';
import { Refusal } from '../engine/refusal';
import type { Service } from '../engine/service';
import type { Menu } from '../records/menus';
import { rowsOf } from '../state';

type Span = { startMinute: number; endMinute: number };

/**
 * The end is exclusive: 600 to 720 covers 10:00 to 11:59, so adjoining spans don't overlap.
 */
const covers = ({ startMinute, endMinute }: Span, minute: number) =>
  minute >= startMinute && minute < endMinute;

/** A published plan for today decides, the branch's own before one for all, then the weekly slots. Null: the whole catalogue is sold. */
export function menuInForce({ state, clock }: Service, branchId: string): Menu | null {
  const branch = state.branches.get(branchId);
  if (!branch) return null;
  const now = clock.now().getTime();
  // Shifts the instant so that the UTC getters read local time. At 15:30 UTC with an offset of
  // minus three hours they give 12:30, which is minute 750.
  const wallClock = new Date(now + offsetAt(now, branch.timeZone));
  const minute = wallClock.getUTCHours() * 60 + wallClock.getUTCMinutes();
  const today = isoDateInTz(now, branch.timeZone);
  const menus = rowsOf(state.menus, branch.tenantId).filter(
    ({ isActive, deletedAt }) => isActive && !deletedAt,
  );
  const plans = rowsOf(state.menuPlans, branch.tenantId).filter(
    (plan) =>
      plan.isPublished &&
      !plan.deletedAt &&
      plan.date === today &&
      [null, branchId].includes(plan.locationId) &&
      covers(plan, minute),
  );
  const planned = plans.find(({ locationId }) => locationId === branchId) ?? plans[0];
  const isScheduled = ({ schedules }: Menu) =>
    schedules.some((slot) => slot.dayOfWeek === wallClock.getUTCDay() && covers(slot, minute));
  // A planned menu that is inactive or deleted isn't in the list, so the weekly slots decide
  // instead.
  return menus.find(({ id }) => id === planned?.menuId) ?? menus.find(isScheduled) ?? null;
}

/** Refuses a sale of what another menu offers. A menu without products is one that nobody has filled yet. */
export function refuseOffMenu(
  service: Service,
  branchId: string,
  items: readonly { productId: string }[],
): void {
  const menu = menuInForce(service, branchId);
  if (!menu?.products.length) return;
  const offered = new Set(menu.products.map(({ productId }) => productId));
  // Stops at the first product that isn't offered, and the refusal names that one alone.
  const missing = items.find(({ productId }) => !offered.has(productId));
  if (!missing) return;
  const name = service.state.products.get(missing.productId)?.name ?? 'Un producto';
  throw new Refusal(
    409,
    'PRODUCT_NOT_IN_ACTIVE_MENU',
    `${name} no está en la carta «${menu.name}», que rige ahora.`,
  );
}
