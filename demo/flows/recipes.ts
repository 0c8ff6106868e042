/*
 * Keeps the recipes that tie a product variant to stock items, and derives from them what the
 * variant costs and how many can still be made. A recipe is a set of lines, one for each stock
 * item of a variant. costOf and availabilityOf both read the lines through recipeOf and take the
 * amount per unit, waste included, from consumedPerUnit. Neither stores its result, so a change in
 * a line, a cost or the stock shows in the next reply.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow, Request } from '../engine/service';
import type { Variant } from '../records/catalog';
import type { RecipeLine } from '../records/stock';
import { put, rowsOf, type State } from '../state';
import { stockOf } from './inventoryItems';
import { consumedPerUnit, recipeOf } from './stockBook';

/**
 * The amounts are any text as far as the schema goes; checkAmounts decides whether they are usable
 * numbers.
 */
const changes = z.strictObject({
  quantityRequired: z.string(),
  wasteFactor: z.string().optional(),
});
const newLine = changes.extend({ variantId: z.string(), inventoryItemId: z.string() });

const lineView = ({ tenantId, ...line }: RecipeLine) => line;

function checkAmounts({ quantityRequired, wasteFactor = '0' }: z.infer<typeof changes>): void {
  // Written as a negation so that text which is no number fails too: Number("abc") is NaN, and NaN
  // > 0 is false. The test for waste refuses NaN in the same way.
  if (!(Number(quantityRequired) > 0)) {
    throw new Refusal(400, 'PRODUCT_RECIPE_INVALID_QUANTITY', 'La cantidad debe ser mayor que 0.');
  }
  const waste = Number(wasteFactor);
  if (waste >= 0 && waste < 1) return;
  throw new Refusal(400, 'PRODUCT_RECIPE_INVALID_WASTE', 'La merma va de 0 a menos de 1.');
}

export function costOf(state: State, variant: Variant) {
  // An item without a cost counts as 0 and is marked by hasCost, because the total then comes out
  // too low and the margin too high.
  const lines = recipeOf(state, variant.id).map((line) => {
    const item = state.inventoryItems.get(line.inventoryItemId);
    return {
      inventoryItemId: line.inventoryItemId,
      inventoryItemName: item?.name ?? '',
      quantityRequired: line.quantityRequired,
      unit: item?.unit ?? '',
      wasteFactor: line.wasteFactor,
      lineCost: consumedPerUnit(line)
        .times(item?.unitCost ?? 0)
        .toFixed(2),
      hasCost: Boolean(item?.unitCost),
    };
  });
  // Adds the line costs after rounding, so the breakdown sums exactly to the total. Two lines of
  // 0.333 give 0.33 + 0.33 = 0.66, not 0.67.
  const total = lines.reduce((sum, { lineCost }) => sum.plus(lineCost), new Decimal(0));
  const price = new Decimal(variant.price);
  // A price of 10.00 and a cost of 4.00 leave 6.00, or 60 percent. A price of zero reports 0
  // percent, since dividing by it has no usable result, and a cost above the price gives a
  // negative margin.
  const margin = price.minus(total);
  return {
    salePrice: price.toFixed(2),
    totalCost: total.toFixed(2),
    marginAmount: margin.toFixed(2),
    marginPercent: price.isZero() ? 0 : margin.div(price).times(100).toDecimalPlaces(2).toNumber(),
    breakdown: lines,
  };
}

/** Variants that people can buy and that have a recipe. */
const cookedVariants = (state: State, tenantId: string): Variant[] => {
  const withRecipe = new Set(rowsOf(state.recipeLines, tenantId).map((line) => line.variantId));
  return rowsOf(state.variants, tenantId).filter(
    (variant) => withRecipe.has(variant.id) && !state.products.get(variant.productId)?.deletedAt,
  );
};

/** How many more the stock allows, and what runs out first. */
function availabilityOf(state: State, variant: Variant) {
  // Each line is turned into the number of units its item allows, and the smallest comes first.
  // With 10 in stock at 3 per unit and 4 at 2 per unit, the results are 3.33 and 2, so the second
  // item is the limit. The sort uses unrounded numbers; only the reply is rounded down.
  const [first] = recipeOf(state, variant.id)
    .flatMap((line) => {
      const item = state.inventoryItems.get(line.inventoryItemId);
      // checkAmounts demands a required quantity above zero, which keeps a line from asking for
      // nothing and this division from having no sensible answer.
      const units = new Decimal(item?.quantityOnHand ?? 0).div(consumedPerUnit(line));
      return item ? [{ item, units }] : [];
    })
    .sort((a, b) => a.units.comparedTo(b.units));
  // The result is a list of none or one, so the route can use flatMap to drop variants for which
  // no stock item was found.
  if (!first) return [];
  return [
    {
      variantId: variant.id,
      productId: variant.productId,
      remaining: variant.sellBy === 'WEIGHT' ? null : first.units.floor().toNumber(),
      limitingItemId: first.item.id,
      limitingItemName: first.item.name,
      limitingItemUnit: first.item.unit,
    },
  ];
}

const needEditor = (caller: Caller) =>
  need(caller, 'CATALOG_EDIT_PRODUCT', 'CATALOG_RECIPES_MANAGE');

const notFound = () => new Refusal(404, 'PRODUCT_RECIPE_NOT_FOUND', 'La receta no existe.');

/** What products are made of, what they cost and how many can still be sold. */
export const recipes: Flow = (api, service) => {
  const lineNamed = (c: Request): RecipeLine => {
    const line = service.state.recipeLines.get(c.req.param('id') ?? '');
    // A line of another business gets the same 404 as one that does not exist.
    if (line?.tenantId === c.get('caller').tenant.id) return line;
    throw notFound();
  };

  api.get('/product-recipes', (c) => {
    need(c.get('caller'), 'CATALOG_VIEW', 'INVENTORY_VIEW');
    const lines = rowsOf(service.state.recipeLines, c.get('caller').tenant.id);
    // Without a variantId the comparison is with undefined, which no line matches, so the list is
    // empty.
    const variantId = c.req.query('variantId');
    return c.json(lines.filter((line) => line.variantId === variantId).map(lineView));
  });

  api.get('/product-recipes/summary', (c) => {
    need(c.get('caller'), 'CATALOG_VIEW');
    const variants = cookedVariants(service.state, c.get('caller').tenant.id);
    return c.json(
      variants.map((variant) => {
        const { marginPercent, breakdown } = costOf(service.state, variant);
        // One item without a cost is enough to mark the variant, because its margin then rests on
        // an incomplete total.
        const hasMissingCost = breakdown.some(({ hasCost }) => !hasCost);
        return { productId: variant.productId, marginPercent, hasMissingCost };
      }),
    );
  });

  api.get('/product-recipes/availability', (c) => {
    const caller = c.get('caller');
    need(caller, 'POS_CREATE_ORDER', 'CATALOG_VIEW', 'KDS_VIEW', 'INVENTORY_VIEW');
    // A variant that does not track its inventory is left out even when it has a recipe.
    const variants = cookedVariants(service.state, caller.tenant.id).filter(
      ({ trackInventory }) => trackInventory,
    );
    return c.json(variants.flatMap((variant) => availabilityOf(service.state, variant)));
  });

  api.get('/product-recipes/variants/:variantId/cost-breakdown', (c) => {
    need(c.get('caller'), 'CATALOG_VIEW');
    const variant = service.state.variants.get(c.req.param('variantId'));
    if (variant?.tenantId !== c.get('caller').tenant.id) throw notFound();
    return c.json(costOf(service.state, variant));
  });

  api.post('/product-recipes', async (c) => {
    const caller = c.get('caller');
    needEditor(caller);
    // The default is stored, so posting an existing line again without a wasteFactor sets its
    // waste back to 0.
    const { wasteFactor = '0', ...body } = await readBody(c, newLine);
    checkAmounts({ ...body, wasteFactor });
    const variant = service.state.variants.get(body.variantId);
    found(variant?.tenantId === caller.tenant.id ? variant : null, 'la presentación');
    const items = stockOf(service.state, caller.tenant.id);
    found(
      items.find(({ id }) => id === body.inventoryItemId),
      'el ítem',
    );
    // A variant has one line per stock item. Posting the same pair again takes over the id, so put
    // replaces the line and the reply is 200 instead of 201.
    const known = recipeOf(service.state, body.variantId).find(
      ({ inventoryItemId }) => inventoryItemId === body.inventoryItemId,
    );
    const id = known?.id ?? newId();
    const line = { id, tenantId: caller.tenant.id, ...body, wasteFactor };
    return c.json(lineView(put(service.state.recipeLines, line)), known ? 200 : 201);
  });

  api.patch('/product-recipes/:id', async (c) => {
    needEditor(c.get('caller'));
    const line = lineNamed(c);
    const body = await readBody(c, changes);
    // A missing wasteFactor counts as 0 for this check only. The body still lacks the key, so
    // Object.assign leaves the stored waste alone. The quantity must be sent each time.
    checkAmounts(body);
    return c.json(lineView(Object.assign(line, body)));
  });

  api.delete('/product-recipes/:id', (c) => {
    needEditor(c.get('caller'));
    // The line is removed outright, with no deletedAt mark, so it drops out of cost and
    // availability at once.
    service.state.recipeLines.delete(lineNamed(c).id);
    return c.body(null, 204);
  });
};
