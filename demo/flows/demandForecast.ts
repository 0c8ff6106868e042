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

/** What the last days took of an item, or what its reorder point tells where there were fewer sales. */
function dailyNeed({ state, clock }: Service, item: InventoryItem): Decimal {
  const since = new Date(clock.now().getTime() - DAYS_BACK * DAY_MS).toISOString();
  const sold = rowsOf(state.stockMovements, item.tenantId)
    .filter(({ inventoryItemId }) => inventoryItemId === item.id)
    .filter(({ type, createdAt }) => type.startsWith('ORDER_') && createdAt >= since)
    .reduce((sum, { delta }) => sum.minus(delta), new Decimal(0));
  const usual = new Decimal(item.reorderPoint ?? 0).div(DAYS_IN_RESERVE);
  return Decimal.max(sold.div(DAYS_BACK), usual).toDecimalPlaces(1);
}

function alertFor(item: InventoryItem, need: Decimal): DemandAlert['alertType'] | null {
  if (isLow(item)) return 'LOW_STOCK_PREDICTED';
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
  forget(state, tenantId);
  for (const item of stockOf(state, tenantId)) {
    const need = dailyNeed(service, item);
    if (need.isZero()) continue;
    const shared = { tenantId, inventoryItemId: item.id };
    for (let day = 1; day <= DAYS_AHEAD; day += 1) {
      const date = new Date(clock.now().getTime() + day * DAY_MS);
      put(state.forecastDays, {
        ...shared,
        id: newId(),
        forecastDate: isoDateInTz(date, state.tenants.get(tenantId)?.timeZone),
        forecastedQty: quantityText(need),
        confidence: new Decimal(0.95).minus(day * 0.05).toNumber(),
      });
    }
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

/** What the business will need, and what it won't have. One stock for all branches, so `locationId` changes nothing. */
export const demandForecast: Flow = (api, service) => {
  api.get('/demand-forecast/alerts', (c) => {
    need(c.get('caller'), 'DEMAND_FORECAST_VIEW');
    const alerts = rowsOf(service.state.demandAlerts, c.get('caller').tenant.id).filter(
      ({ acknowledgedAt }) => !acknowledgedAt,
    );
    const page = pageOf(c, alerts);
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
    const own = found(alert?.tenantId === caller.tenant.id ? alert : null, 'la alerta');
    own.acknowledgedAt ??= service.clock.iso();
    return c.body(null, 204);
  });

  api.post('/demand-forecast/run', (c) => {
    need(c.get('caller'), 'DEMAND_FORECAST_VIEW');
    foresee(service, c.get('caller').tenant.id);
    return c.body(null, 204);
  });
};
