/*
 * Keeps the daily count of items that need one, per branch and business date. openingCountOf works
 * out where today's count stands, and the routes build on it to show, record, restock and amend.
 * Recording a count moves the stock to what was counted, while amending moves it by the change
 * between the old and the new count. The recorded entry is shared state: an amendment rewrites its
 * counted quantities in place, and the history reads them from there.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { branchOf, mayDo, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow, Service } from '../engine/service';
import type { OpeningCount } from '../records/openingCounts';
import type { InventoryItem } from '../records/stock';
import { findIn, put, rowsOf } from '../state';
import { nameOf, stockOf } from './inventoryItems';
import { branchNamed, todayAt } from './reports/sales';
import { moveStock, quantityText } from './stockBook';

/**
 * An item may appear once, since two lines for it would each move its stock. Zero is a valid
 * count. An empty list passes here and is refused by the routes with an error of their own.
 */
const lines = z
  .array(z.strictObject({ inventoryItemId: z.string(), countedQuantity: z.number().min(0) }))
  .refine((list) => new Set(list.map((line) => line.inventoryItemId)).size === list.length);
const count = z.strictObject({ lines });
/**
 * The reason is trimmed before its length is checked, so blanks alone don't pass. It ends up in
 * the notes of the stock movements.
 */
const amendment = z.strictObject({ lines, reason: z.string().trim().min(3) });
const restock = z.strictObject({ inventoryItemId: z.string(), quantity: z.number().positive() });

/** Where the day's count of the caller's branch stands. */
export function openingCountOf(service: Service, caller: Caller) {
  const { state } = service;
  const branchId = branchOf(caller);
  // The date is taken for the branch, and together with the branch it identifies the count: one
  // entry for each pair.
  const businessDate = todayAt(service, branchNamed(service, branchId));
  const items = stockOf(state, caller.tenant.id).filter((item) => item.requiresOpeningCount);
  const recorded = findIn(
    state.openingCounts,
    (entry) => entry.branchId === branchId && entry.businessDate === businessDate,
  );
  const settings = state.branches.get(branchId)?.settings;
  // A branch that asks for the count but has no items to count isn't held up by it.
  const isRequired = Boolean(settings?.requireOpeningCountForSession) && items.length > 0;
  // Whoever may adjust the inventory can skip the count without a PIN, even where the branch
  // demands one.
  const needsPin = Boolean(settings?.requireManagerPinToSkipOpeningCount);
  return {
    branchId,
    businessDate,
    items,
    recorded,
    isRequired,
    isDue: isRequired && !recorded,
    needsPinToSkip: needsPin && !mayDo(caller, 'INVENTORY_ADJUST'),
  };
}

/** What is sold only while it lasts: counted when the day's first till opens. */
export const openingCounts: Flow = (api, service) => {
  // Looks only among the items that need a count, so other stock can't be counted or restocked
  // through these routes.
  const limitedItem = (caller: Caller, id: string): InventoryItem => {
    const { items } = openingCountOf(service, caller);
    return found(
      items.find((item) => item.id === id),
      'el producto limitado',
    );
  };

  api.get('/pos/opening-count', (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_OPENING_COUNT', 'POS_OPEN_SESSION', 'INVENTORY_VIEW');
    const status = openingCountOf(service, caller);
    // The expected quantity is the stock at this moment, not the one at the start of the day.
    return c.json({
      done: Boolean(status.recorded),
      required: status.isRequired,
      items: status.items.map(({ id, name, unit, quantityOnHand }) => ({
        inventoryItemId: id,
        name,
        unit,
        expectedQuantity: quantityOnHand,
      })),
      requireManagerPinToSkip: status.needsPinToSkip,
      businessDate: status.businessDate,
    });
  });

  api.post('/pos/opening-count', async (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_OPENING_COUNT');
    const body = await readBody(c, count);
    const { branchId, businessDate, recorded } = openingCountOf(service, caller);
    if (recorded) throw new Refusal(409, 'OPENING_COUNT_ALREADY_DONE', 'Hoy ya se contó.');
    if (!body.lines.length) throw new Refusal(400, 'OPENING_COUNT_EMPTY', 'El conteo está vacío.');
    // All items are resolved before the entry is stored, so one unknown item refuses the whole
    // count with no stock moved.
    const counted = body.lines.map((line) => ({
      item: limitedItem(caller, line.inventoryItemId),
      countedQuantity: quantityText(line.countedQuantity),
    }));
    // The entry must be made before the loop below: expectedQuantity is the stock as it was before
    // the count corrected it.
    const entry = put(service.state.openingCounts, {
      id: newId(),
      tenantId: caller.tenant.id,
      branchId,
      businessDate,
      lines: counted.map(({ item, countedQuantity }) => ({
        inventoryItemId: item.id,
        expectedQuantity: item.quantityOnHand,
        countedQuantity,
      })),
    });
    for (const { item, countedQuantity } of counted) {
      // Moves by the difference, so the stock ends at the counted figure: with 10 on hand and 8
      // counted the movement is -2.
      moveStock(service, item, new Decimal(countedQuantity).minus(item.quantityOnHand), {
        type: 'INITIAL_COUNT',
        createdByName: nameOf(caller),
      });
    }
    return c.json({ id: entry.id }, 201);
  });

  api.post('/pos/opening-count/restock', async (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_OPENING_COUNT');
    const { inventoryItemId, quantity } = await readBody(c, restock);
    // Adds to the stock and leaves the day's entry as it is. The quantity must be above zero, so
    // this route can't take anything away.
    moveStock(service, limitedItem(caller, inventoryItemId), quantity, {
      type: 'STOCK_RECEIPT',
      createdByName: nameOf(caller),
    });
    return c.json({ ok: true }, 201);
  });

  /** What was sold since the count stays sold: the stock moves by the difference. */
  api.post('/pos/opening-count/amend', async (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_ADJUST');
    const { lines: corrections, reason } = await readBody(c, amendment);
    const entry = found(openingCountOf(service, caller).recorded, 'el conteo de hoy');
    const changes = corrections.map((correction) => {
      const line = entry.lines.find((own) => own.inventoryItemId === correction.inventoryItemId);
      // Looked up among all items rather than through limitedItem, so a line of today's count can
      // still be corrected after its item stopped needing one.
      const item = service.state.inventoryItems.get(correction.inventoryItemId);
      return {
        line: found(line, 'el producto en el conteo'),
        item: found(item, 'el producto limitado'),
        countedQuantity: quantityText(correction.countedQuantity),
      };
    });
    // Both sides are texts made by quantityText, so equal amounts compare as equal. An empty list
    // of corrections ends here too, because every holds for no elements.
    if (changes.every(({ line, countedQuantity }) => line.countedQuantity === countedQuantity)) {
      throw new Refusal(409, 'OPENING_COUNT_NO_CHANGES', 'El conteo ya dice eso.');
    }
    for (const { line, item, countedQuantity } of changes) {
      // If 10 were counted, 3 sold and the count corrected to 12, the movement is 12 - 10 = 2 and
      // the stock goes from 7 to 9.
      moveStock(service, item, new Decimal(countedQuantity).minus(line.countedQuantity), {
        type: 'MANUAL_ADJUSTMENT',
        notes: reason,
        createdByName: nameOf(caller),
      });
      // Only after the movement, which needs the old figure. The next amendment then starts from
      // this one.
      line.countedQuantity = countedQuantity;
    }
    return c.json({ id: entry.id });
  });

  api.get('/pos/opening-count/history', (c) => {
    const caller = c.get('caller');
    need(caller, 'INVENTORY_VIEW', 'REPORTS_FINANCIAL_DETAILED');
    // Newest first, by comparing the dates as text.
    const entries = rowsOf(service.state.openingCounts, caller.tenant.id)
      .filter((entry) => entry.branchId === branchOf(caller))
      .sort((a, b) => b.businessDate.localeCompare(a.businessDate));
    return c.json(entries.map((entry) => entryView(service, entry)));
  });
};

const entryView = ({ state }: Service, { id, businessDate, lines: counted }: OpeningCount) => ({
  id,
  businessDate,
  lines: counted.map((line) => {
    // The name and unit are those of today, and blank if the item is gone. The variance is counted
    // minus expected, so a shortage is negative: 8 counted of 10 expected gives -2.
    const item = state.inventoryItems.get(line.inventoryItemId);
    return {
      ...line,
      name: item?.name ?? '',
      unit: item?.unit ?? '',
      variance: quantityText(new Decimal(line.countedQuantity).minus(line.expectedQuantity)),
    };
  }),
});
