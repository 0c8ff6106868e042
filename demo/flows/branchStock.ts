/*
 * Lists, values and moves the stock that a branch counts per product variant, for businesses whose
 * inventory is distributed. Each route first passes countingBranch, which checks the caller's
 * right and the inventory mode, and then works on the rows that belong to that branch. Quantities
 * are stored as text and calculated with Decimal. A transfer edits the rows of both branches in
 * place, so the list and the summary show it on their next call.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { BranchStock } from '../records/stock';
import { type Branch, findIn, put, rowsOf, type State } from '../state';
import { branchInPath } from './branches';
import { decimalText, isLow } from './inventoryItems';
import { quantityText } from './stockBook';

/**
 * The quantity goes on to Decimal as text, so its digits stay exact; Number serves only the sign
 * test. A negative amount must not get through: it would pass the stock check below and move goods
 * the wrong way.
 */
const transfer = z.strictObject({
  variantId: z.string(),
  toLocationId: z.string(),
  quantity: decimalText.refine((text) => Number(text) > 0, 'must be greater than 0'),
  reason: z.string().optional(),
});

/** In the order in which the branch began to count them. */
const stockIn = (state: State, { id, tenantId }: Branch) =>
  rowsOf(state.branchStock, tenantId).filter(({ branchId }) => branchId === id);

/**
 * Leaves out the business, the branch and soldBy, and looks the names up at the time of the call.
 * A variant that no longer exists gives null for all three names instead of an error.
 */
function rowView(state: State, { tenantId, branchId, soldBy, ...row }: BranchStock) {
  const variant = state.variants.get(row.variantId);
  return {
    ...row,
    productName: state.products.get(variant?.productId ?? '')?.name ?? null,
    variantName: variant?.name ?? null,
    variantSku: variant?.sku ?? null,
  };
}

/** The stock of businesses that count by branch, variant by variant. */
export const branchStock: Flow = (api, service) => {
  function countingBranch(c: Request, right: 'INVENTORY_VIEW' | 'INVENTORY_TRANSFER') {
    const branch = branchInPath(service, c, right);
    // The right is checked before the mode, so a caller without it gets the permission error
    // whatever way the business counts.
    if (c.get('caller').tenant.inventoryMode === 'DISTRIBUTED') return branch;
    throw new Refusal(409, 'INVENTORY_MODE_MISMATCH', 'El negocio lleva un solo inventario.');
  }

  api.get('/branches/:id/inventory', (c) => {
    const rows = stockIn(service.state, countingBranch(c, 'INVENTORY_VIEW'));
    return c.json(
      pageOf(
        c,
        rows.map((row) => rowView(service.state, row)),
      ),
    );
  });

  api.get('/branches/:id/inventory/summary', (c) => {
    const rows = stockIn(service.state, countingBranch(c, 'INVENTORY_VIEW'));
    // A negative quantity counts as zero, so an oversold variant does not lower the value of the
    // others, and a variant without a cost adds nothing. Rows of 3 at 2.50, -2 at 10 and 5 without
    // a cost give 7.50. Rounding happens once, on the finished sum.
    const value = rows.reduce((sum, { variantId, quantityOnHand }) => {
      const cost = service.state.variants.get(variantId)?.cost ?? 0;
      return sum.plus(Decimal.max(quantityOnHand, 0).times(cost));
    }, new Decimal(0));
    return c.json({
      totalVariants: rows.length,
      belowReorderCount: rows.filter(isLow).length,
      inventoryValue: value.toFixed(2),
    });
  });

  api.post('/branches/:id/inventory/transfer', async (c) => {
    const { state } = service;
    const source = countingBranch(c, 'INVENTORY_TRANSFER');
    const { variantId, toLocationId, quantity } = await readBody(c, transfer);
    if (toLocationId === source.id) {
      throw new Refusal(400, 'TRANSFER_SAME_LOCATION', 'El origen y el destino son la misma.');
    }
    const branch = state.branches.get(toLocationId);
    // An unknown branch, one of another business and a deleted one all become null here, so the
    // answer does not tell them apart.
    const isOpen = branch?.tenantId === source.tenantId && !branch.deletedAt;
    const target = found(isOpen ? branch : null, 'la sucursal');
    const rowIn = ({ id }: Branch) =>
      findIn(state.branchStock, (row) => row.branchId === id && row.variantId === variantId);
    const from = found(rowIn(source), 'el stock de la presentación');
    // Moving everything is allowed: 5 out of 5 passes and leaves 0. Every check stands before the
    // first write, and nothing is awaited after the body is read, so a refusal changes no row and
    // no other request can slip in between check and write.
    if (new Decimal(from.quantityOnHand).lessThan(quantity)) {
      throw new Refusal(409, 'INSUFFICIENT_STOCK', 'No hay stock suficiente para transferir.');
    }
    // A target that has not counted this variant yet gets a copy of the source row, starting at
    // zero so that the addition below works for both cases. soldBy needs a fresh object, as the
    // spread alone would make both rows share one.
    const to =
      rowIn(target) ??
      put(state.branchStock, {
        ...from,
        id: newId(),
        branchId: target.id,
        quantityOnHand: '0',
        reorderPoint: null,
        soldBy: {},
      });
    // With 5 here and 2 there, moving 3 leaves 2 and 5; the sum over both branches stays 7.
    from.quantityOnHand = quantityText(new Decimal(from.quantityOnHand).minus(quantity));
    to.quantityOnHand = quantityText(new Decimal(to.quantityOnHand).plus(quantity));
    // The answer is the source row after the move, not the row of the target.
    return c.json(rowView(state, from));
  });
};
