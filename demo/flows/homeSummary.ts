import { branchOf } from '../engine/access';
import type { Flow } from '../engine/service';
import { rowsOf } from '../state';
import { isLow, stockOf } from './inventoryItems';

/** The business day of the caller's branch in figures. */
export const homeSummary: Flow = (api, service) => {
  api.get('/home/summary', (c) => {
    const caller = c.get('caller');
    const branchId = branchOf(caller);
    const pending = rowsOf(service.state.onlineOrders, caller.tenant.id).filter(
      (order) => order.branchId === branchId && order.status === 'PENDING',
    );
    return c.json({
      branchId,
      onlinePending: { count: pending.length },
      alerts: { lowStockCount: stockOf(service.state, caller.tenant.id).filter(isLow).length },
    });
  });
};
