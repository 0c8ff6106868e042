/*
 * Manages plans that put a menu in force on one date between two minutes. The shared collection
 * code provides the usual routes and is given checkPlan to vet a plan. Publishing has its own
 * route, because isPublished isn't part of the body and menuInForce ignores drafts.
 */
import { z } from 'zod';
import { isCalendarDate } from '@/core/dates/calendarDate';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { addCollection } from '../engine/collection';
import { found, Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { MenuPlan } from '../records/menus';
import { rowsOf, type State } from '../state';

const EDIT = PERMISSIONS.CATALOG_EDIT_PRODUCT;
/**
 * Minute 1439 after midnight, which is 23:59.
 */
const LAST_MINUTE = 24 * 60 - 1;

const planBody = z.strictObject({
  menuId: z.string(),
  date: z.string().refine(isCalendarDate),
  mealPeriod: z.enum(['BREAKFAST', 'BRUNCH', 'LUNCH', 'TEA', 'DINNER', 'LATE_NIGHT', 'ALL_DAY']),
  startMinute: z.int().min(0).max(LAST_MINUTE),
  endMinute: z.int().min(0).max(LAST_MINUTE),
  locationId: z.string().nullable(),
  notes: z.string().nullable(),
});

/**
 * Two plans are equal when these five match. Meal period and notes don't count, and plans that
 * merely overlap are allowed.
 */
const WHAT_IT_SETS = ['menuId', 'date', 'startMinute', 'endMinute', 'locationId'] as const;

function checkPlan(plan: MenuPlan, state: State): void {
  const menu = state.menus.get(plan.menuId);
  // Called for its check alone: a menu that is deleted or belongs to another business is treated
  // like an unknown one.
  found(menu?.tenantId === plan.tenantId && !menu.deletedAt ? menu : null, 'el menú');
  // A plan can't cross midnight: 22:00 to 02:00 would be 1320 to 120.
  if (plan.startMinute >= plan.endMinute) {
    throw new Refusal(400, 'MENU_PLAN_INVALID_RANGE', 'El término va después del inicio.');
  }
  // Skips the plan itself, which would otherwise clash with its own stored row.
  const isTaken = rowsOf(state.menuPlans, plan.tenantId).some(
    (other) =>
      other.id !== plan.id &&
      !other.deletedAt &&
      WHAT_IT_SETS.every((field) => other[field] === plan[field]),
  );
  if (isTaken) throw new Refusal(409, 'MENU_PLAN_DUPLICATE', 'Ya hay un plan igual.');
}

/** Menus for one day. A new one is a draft until it is published. */
export const menuPlans: Flow = (api, service) => {
  addCollection<MenuPlan>(api, service, {
    path: 'menu-plans',
    what: 'el plan',
    rows: (state) => state.menuPlans,
    body: planBody,
    defaults: () => ({ isPublished: false }) as Omit<MenuPlan, 'id' | 'tenantId' | 'deletedAt'>,
    may: { read: PERMISSIONS.CATALOG_VIEW, create: EDIT, change: EDIT },
    check: checkPlan,
  });

  api.post('/menu-plans/:id/publish', (c) => {
    need(c.get('caller'), EDIT);
    const plan = service.state.menuPlans.get(c.req.param('id'));
    const isOwn = plan?.tenantId === c.get('caller').tenant.id && !plan.deletedAt;
    // Sets the flag on the stored plan, then drops the internal fields from the answer. Publishing
    // twice changes nothing more.
    const { tenantId, deletedAt, ...view } = Object.assign(found(isOwn ? plan : null, 'el plan'), {
      isPublished: true,
    });
    return c.json(view);
  });
};
