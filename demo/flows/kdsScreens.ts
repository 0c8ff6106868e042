/*
 * Manages a business's kitchen screens and lets cooks work on them. addCollection provides the
 * plain reading and editing, and the routes after it add the board, the ready list, line changes
 * and the display token. Those routes check a permission with `need` first and then find the
 * screen through `named`, which keeps to the caller's tenant. A line change runs from the stored
 * status through followLines to the message that tells the kitchen.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { found } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { KdsScreenRow } from '../records/kitchen';
import { followLines } from './followLines';
import {
  boardOf,
  newDisplayToken,
  ordersAt,
  renewDisplayToken,
  setLineStatus,
  tellKitchen,
} from './kitchenLines';

/**
 * Empty filters and a null location mean no limit: a station with no categories, no dining modes
 * and no location gets the lines of all branches.
 */
const station = z.strictObject({
  name: z.string().trim().min(1),
  type: z.enum(['KITCHEN', 'BAR', 'EXPEDITOR', 'CUSTOM']),
  locationId: z.string().nullable(),
  filterCategoryIds: z.array(z.string()),
  filterDiningModes: z.array(z.enum(['DINE_IN', 'TAKEAWAY', 'DELIVERY'])),
  configJson: z.record(z.string(), z.unknown()),
});
const lineChange = z.strictObject({
  status: z.enum(['PENDING', 'IN_PROGRESS', 'READY', 'RECALLED']),
});

export const kdsScreens: Flow = (api, service) => {
  addCollection<KdsScreenRow>(api, service, {
    path: 'kds-screens',
    what: 'la pantalla',
    rows: ({ kdsScreens: rows }) => rows,
    body: station,
    changes: station.extend({ isActive: z.boolean() }),
    // A new screen starts with its own display token, so it can be opened as a pickup display
    // without a rotation first.
    defaults: () => ({
      name: '',
      type: 'KITCHEN',
      locationId: null,
      filterCategoryIds: [],
      filterDiningModes: [],
      configJson: {},
      isActive: true,
      displayToken: newDisplayToken(),
    }),
    // Takes the display token out of what the collection returns; it is handed out by the
    // display-token routes below.
    view: ({ tenantId, deletedAt, displayToken, ...screen }) => screen,
    may: {
      read: 'KDS_VIEW',
      create: 'BRANCH_SETTINGS_EDIT',
      change: 'BRANCH_SETTINGS_EDIT',
    },
  });

  const named = (c: Request): KdsScreenRow => {
    const screen = service.state.kdsScreens.get(c.req.param('id') ?? '');
    // For an unknown id the optional chain gives undefined, which equals no tenant id, so a
    // foreign screen and a missing one end in the same refusal. isActive isn't looked at, so a
    // switched-off screen still has its board.
    const isKnown = screen?.tenantId === c.get('caller').tenant.id && !screen.deletedAt;
    return found(isKnown ? screen : null, 'la pantalla');
  };

  api.get('/kds-screens/:id/board', (c) => {
    need(c.get('caller'), 'KDS_VIEW');
    return c.json(boardOf(service.state, named(c)));
  });

  api.get('/kds-screens/:id/ready', (c) => {
    need(c.get('caller'), 'KDS_VIEW');
    const lines = boardOf(service.state, named(c));
    return c.json(lines.filter(({ kdsStatus }) => kdsStatus === 'READY'));
  });

  api.patch('/kds-screens/:id/items/:itemId/status', async (c) => {
    need(c.get('caller'), 'KDS_MARK_READY');
    const itemId = c.req.param('itemId');
    const { status } = await readBody(c, lineChange);
    // Searches just the orders now on this screen, so a line of an order that has left the kitchen
    // isn't found.
    const order = ordersAt(service.state, named(c)).find(({ items }) =>
      items.some(({ id }) => id === itemId),
    );
    const cooked = found(order, 'la línea');
    // Stored before the two calls below, so both run with the new status in place. Setting the
    // status a line already has writes nothing and keeps its `since`.
    setLineStatus(service, itemId, status);
    followLines(service, cooked);
    tellKitchen(service, cooked, 'order:item_status');
    return c.json({ id: itemId, kdsStatus: status });
  });

  api.get('/kds-screens/:id/display-token', (c) => {
    need(c.get('caller'), 'KDS_VIEW');
    const { isActive, displayToken } = named(c);
    return c.json({ token: found(isActive ? displayToken : null, 'la pantalla') });
  });

  api.post('/kds-screens/:id/display-token/rotate', (c) => {
    need(c.get('caller'), 'BRANCH_SETTINGS_EDIT');
    // Rotating also refuses the displays that are connected with the old token, through
    // renewDisplayToken.
    return c.json({ token: renewDisplayToken(service, named(c)) });
  });
};
