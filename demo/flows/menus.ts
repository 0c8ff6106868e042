/*
 * Manages menus along with their weekly slots and products, which are stored inside the menu
 * record. Handlers find a menu through menuNamed or menuToChange, so those of other businesses and
 * deleted ones stay out of reach. A menu with published plans from today on can be neither
 * switched off nor deleted. What is stored here is what menuInForce reads to decide on sales.
 */
import { z } from 'zod';
import { isoDateInTz } from '@/core/dates/dates';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { Menu } from '../records/menus';
import { put, rowsOf } from '../state';
import { menuInForce } from './menuInForce';

const menuBody = z.strictObject({ name: z.string().min(1), isActive: z.boolean() });
/**
 * Day 0 is Sunday, as in getUTCDay, with which it is compared. An end of 1440 lets a slot run
 * until midnight, since the end is exclusive.
 */
const slotBody = z.strictObject({
  dayOfWeek: z.int().min(0).max(6),
  startMinute: z.int().min(0).max(1440),
  endMinute: z.int().min(0).max(1440),
});

const menuView = ({ tenantId, deletedAt, ...menu }: Menu) => menu;

const without = <T extends { id: string }>(list: T[], id: string | undefined): T[] => {
  // Checks that the entry exists, as the filter alone would return the list unchanged for an
  // unknown id.
  found(
    list.find((entry) => entry.id === id),
    'la entrada del menú',
  );
  return list.filter((entry) => entry.id !== id);
};

/** Parts of the catalogue that are sold at certain times. */
export const menus: Flow = (api, service) => {
  const menuNamed = (c: Request): Menu => {
    const menu = service.state.menus.get(c.req.param('id') ?? '');
    const isOwn = menu?.tenantId === c.get('caller').tenant.id && !menu.deletedAt;
    return found(isOwn ? menu : null, 'el menú');
  };
  const menuToChange = (c: Request): Menu => {
    need(c.get('caller'), 'CATALOG_EDIT_PRODUCT');
    return menuNamed(c);
  };

  const refuseWithPlans = ({ id, tenantId }: Menu): void => {
    // Today in the business's time zone, so a plan doesn't become past too early or too late.
    const today = isoDateInTz(service.clock.now(), service.state.tenants.get(tenantId)?.timeZone);
    // Today's plan counts even if its hours are over, while drafts don't. The dates are year-first
    // text, so comparing them as text follows the calendar.
    const isPlanned = rowsOf(service.state.menuPlans, tenantId).some(
      (plan) => plan.menuId === id && plan.isPublished && !plan.deletedAt && plan.date >= today,
    );
    if (!isPlanned) return;
    throw new Refusal(409, 'MENU_HAS_PUBLISHED_PLANS', 'Antes hay que borrar sus planes a futuro.');
  };

  api.get('/menus', (c) => {
    const isListed = ({ isActive, deletedAt }: Menu) =>
      !deletedAt && (isActive || c.req.query('includeInactive') === 'true');
    const list = rowsOf(service.state.menus, c.get('caller').tenant.id).filter(isListed);
    return c.json(list.map(menuView));
  });

  api.get('/menus/active', (c) => {
    const branch = service.state.branches.get(c.req.query('locationId') ?? '');
    const isOwn = branch?.tenantId === c.get('caller').tenant.id;
    const menu = menuInForce(service, found(isOwn ? branch : null, 'la sucursal').id);
    // Answers null when no menu is in force.
    return c.json(menu && { menuId: menu.id, name: menu.name });
  });

  api.get('/menus/:id', (c) => c.json(menuView(menuNamed(c))));

  api.post('/menus', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), 'CATALOG_EDIT_PRODUCT');
    const menu: Menu = {
      ...(await readBody(c, menuBody)),
      id: newId(),
      tenantId: tenant.id,
      products: [],
      schedules: [],
      deletedAt: null,
    };
    return c.json(menuView(put(service.state.menus, menu)), 201);
  });

  api.patch('/menus/:id', async (c) => {
    const menu = menuToChange(c);
    const changes = await readBody(c, menuBody.partial());
    // Asked only when the change switches the menu off; a new name passes even with plans ahead.
    if (changes.isActive === false) refuseWithPlans(menu);
    return c.json(menuView(Object.assign(menu, changes)));
  });

  api.delete('/menus/:id', (c) => {
    const menu = menuToChange(c);
    refuseWithPlans(menu);
    // The record stays and is merely marked, and the lookups here skip marked menus.
    menu.deletedAt = service.clock.iso();
    return c.body(null, 204);
  });

  api.post('/menus/:id/schedules', async (c) => {
    const menu = menuToChange(c);
    const slot = await readBody(c, slotBody);
    // A slot can't cross midnight. Friday 22:00 to 02:00 takes two: day 5 from 1320 to 1440 and
    // day 6 from 0 to 120.
    if (slot.startMinute >= slot.endMinute) {
      throw new Refusal(400, 'MENU_SCHEDULE_INVALID_RANGE', 'El término va después del inicio.');
    }
    menu.schedules.push({ id: newId(), ...slot });
    return c.json(menuView(menu), 201);
  });

  api.delete('/menus/:id/schedules/:slotId', (c) => {
    const menu = menuToChange(c);
    menu.schedules = without(menu.schedules, c.req.param('slotId'));
    return c.body(null, 204);
  });

  api.post('/menus/:id/products', async (c) => {
    // Whoever creates a product says where it is sold.
    need(c.get('caller'), 'CATALOG_EDIT_PRODUCT', 'CATALOG_CREATE_PRODUCT');
    // Uses menuNamed because menuToChange would ask for the edit permission alone and turn away
    // those who may only create products.
    const menu = menuNamed(c);
    const { productId } = await readBody(c, z.strictObject({ productId: z.string() }));
    if (menu.products.some((entry) => entry.productId === productId)) {
      throw new Refusal(409, 'MENU_PRODUCT_DUPLICATE', 'Ese producto ya está en el menú.');
    }
    // The first product has a wide effect: an empty menu restricts no sale, but from now on
    // refuseOffMenu refuses whatever isn't listed.
    menu.products.push({ id: newId(), productId });
    return c.json(menuView(menu), 201);
  });

  api.delete('/menus/:id/products/:entryId', (c) => {
    const menu = menuToChange(c);
    // Removing the last product lifts that restriction again.
    menu.products = without(menu.products, c.req.param('entryId'));
    return c.body(null, 204);
  });
};
