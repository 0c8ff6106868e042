/*
 * Forecasts a week of need for each stock item from the last week's order movements, and raises an
 * alert where the stock is low or won't last. `foresee` does the computing and replaces the
 * tenant's rows in `forecastDays` and `demandAlerts`. The two GET routes read those tables, so
 * they show the state of the latest run and not of this moment. Acknowledging marks an alert row,
 * and that mark goes with the row on the next run.
 */
import { Decimal } from 'decimal.js';
import { isoDateInTz } from '@/core/dates/dates';
import { need } from '../engine/access';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found } from '../engine/refusal';
import type { Flow, Service } from '../engine/service';
import type { DemandAlert, InventoryItem } from '../records/stock';
import { put, rowsOf, type State } from '../state';
import { isLow, stockOf } from './inventoryItems';
import { quantityText } from './stockBook';

const DAYS_AHEAD = 7;
const DAYS_BACK = 7;
const DAY_MS = 24 * 60 * 60_000;
/** A business orders again when about this many days' need is left. */
const DAYS_IN_RESERVE = 3;

/** What the last days took of each item. */
function soldLately({ state, clock }: Service, tenantId: string): Map<string, Decimal> {
  // A rolling 168 hours, not calendar days. It is kept as ISO text because `createdAt` is compared
  // with it as text, which follows time only while both have the same UTC format.
  const since = new Date(clock.now().getTime() - DAYS_BACK * DAY_MS).toISOString();
  const sold = new Map<string, Decimal>();
  for (const { inventoryItemId, type, delta, createdAt } of rowsOf(
    state.stockMovements,
    tenantId,
  )) {
    // Receipts, write-offs and counts by hand say nothing about demand, so they are left out.
    if (!type.startsWith('ORDER_') || createdAt < since) continue;
    // Stock that leaves has a negative delta, so subtracting makes it positive: -2 and -3 give 5,
    // and a +1 that comes back makes it 4.
    sold.set(inventoryItemId, new Decimal(sold.get(inventoryItemId) ?? 0).minus(delta));
  }
  return sold;
}

/** What the last days took, or what the reorder point tells where there were fewer sales. */
function dailyNeed(item: InventoryItem, sold = new Decimal(0)): Decimal {
  // Without a reorder point this is 0, and sales alone decide.
  const usual = new Decimal(item.reorderPoint ?? 0).div(DAYS_IN_RESERVE);
  // With 21 sold in the week and a reorder point of 12, it is the larger of 3 and 4. Rounding to
  // one decimal can end in zero: 0.3 sold gives 0.04 a day, hence 0.
  return Decimal.max(sold.div(DAYS_BACK), usual).toDecimalPlaces(1);
}

function alertFor(item: InventoryItem, need: Decimal): DemandAlert['alertType'] | null {
  // Comes first, so an item already at its reorder point gets this alert even if the week's need
  // exceeds it too.
  if (isLow(item)) return 'LOW_STOCK_PREDICTED';
  // A need of 4 a day makes 28: with 28 on hand there is no alert, with 27 there is.
  return need.times(DAYS_AHEAD).greaterThan(item.quantityOnHand) ? 'REORDER_RECOMMENDED' : null;
}

const forget = (state: State, tenantId: string) => {
  for (const table of [state.forecastDays, state.demandAlerts]) {
    for (const { id } of rowsOf<{ id: string; tenantId: string }>(table, tenantId))
      table.delete(id);
  }
};

/** Computes the coming days anew. What somebody has seen comes back if it still holds. */
export function foresee(service: Service, tenantId: string): void {
  const { state, clock } = service;
  // The new rows get new ids and would not overwrite the old ones, so a second run would otherwise
  // double everything.
  forget(state, tenantId);
  const sold = soldLately(service, tenantId);
  // Starts with tomorrow, hence `index + 1`, and names each day in the tenant's time zone.
  const dates = Array.from({ length: DAYS_AHEAD }, (_, index) =>
    isoDateInTz(
      new Date(clock.now().getTime() + (index + 1) * DAY_MS),
      state.tenants.get(tenantId)?.timeZone,
    ),
  );
  for (const item of stockOf(state, tenantId)) {
    const need = dailyNeed(item, sold.get(item.id));
    // Without need there are neither forecast days nor an alert, even for an item that `isLow`
    // would report.
    if (need.isZero()) continue;
    const shared = { tenantId, inventoryItemId: item.id };
    // The quantity is the same for all seven days. Only the confidence falls, from 0.9 for
    // tomorrow to 0.6 for the last day.
    dates.forEach((forecastDate, index) => {
      put(state.forecastDays, {
        ...shared,
        id: newId(),
        forecastDate,
        forecastedQty: quantityText(need),
        confidence: new Decimal(0.9).minus(index * 0.05).toNumber(),
      });
    });
    const alertType = alertFor(item, need);
    if (!alertType) continue;
    put(state.demandAlerts, {
      ...shared,
      id: newId(),
      alertType,
      forecastDays: DAYS_AHEAD,
      acknowledgedAt: null,
    });
  }
}

/** Those that nobody has acknowledged. */
export const unseenAlerts = ({ demandAlerts }: State, tenantId: string): DemandAlert[] =>
  rowsOf(demandAlerts, tenantId).filter(({ acknowledgedAt }) => !acknowledgedAt);

/** What the business will need, and what it won't have. One stock for all branches, so `locationId` changes nothing. */
export const demandForecast: Flow = (api, service) => {
  api.get('/demand-forecast/alerts', (c) => {
    need(c.get('caller'), 'DEMAND_FORECAST_VIEW');
    const page = pageOf(c, unseenAlerts(service.state, c.get('caller').tenant.id));
    const view = ({ tenantId, ...alert }: DemandAlert) => ({
      ...alert,
      inventoryItemName: service.state.inventoryItems.get(alert.inventoryItemId)?.name ?? null,
    });
    return c.json({ ...page, items: page.items.map(view) });
  });

  api.get('/demand-forecast/items/:id', (c) => {
    need(c.get('caller'), 'DEMAND_FORECAST_VIEW');
    const days = rowsOf(service.state.forecastDays, c.get('caller').tenant.id);
    const wanted = days.filter(({ inventoryItemId }) => inventoryItemId === c.req.param('id'));
    return c.json(wanted.map(({ tenantId, ...day }) => day));
  });

  api.post('/demand-forecast/alerts/:id/acknowledge', (c) => {
    const caller = c.get('caller');
    need(caller, 'DEMAND_FORECAST_VIEW');
    const alert = service.state.demandAlerts.get(c.req.param('id'));
    // Another tenant's alert becomes null here, so it is answered just like an unknown id.
    const own = found(alert?.tenantId === caller.tenant.id ? alert : null, 'la alerta');
    // A second acknowledgement keeps the time of the first.
    own.acknowledgedAt ??= service.clock.iso();
    return c.body(null, 204);
  });

  api.post('/demand-forecast/run', (c) => {
    need(c.get('caller'), 'DEMAND_FORECAST_VIEW');
    foresee(service, c.get('caller').tenant.id);
    return c.body(null, 204);
  });
};
