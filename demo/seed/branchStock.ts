import { idOf } from '../engine/ids';
import { put, rowsOf, type State } from '../state';

/** What lies on the shelves of a branch, one after the other. */
const SHELVES = ['24', '6', '0', '48', '12.5'];

/** The business counts by branch from now on, each variant for itself. */
export function countByBranch(state: State, tenantId: string): void {
  const tenant = state.tenants.get(tenantId);
  if (tenant) tenant.inventoryMode = 'DISTRIBUTED';
  const variants = rowsOf(state.variants, tenantId);
  for (const { id: branchId } of rowsOf(state.branches, tenantId)) {
    variants.forEach(({ id: variantId }, index) => {
      put(state.branchStock, {
        id: idOf(`stock ${branchId} ${variantId}`),
        tenantId,
        branchId,
        variantId,
        quantityOnHand: SHELVES[index % SHELVES.length] ?? '0',
        reorderPoint: '10',
        soldBy: {},
      });
    });
  }
}
