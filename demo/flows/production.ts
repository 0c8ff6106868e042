/*
 * Keeps production recipes and runs them, or runs a list of lines typed for the occasion. Either
 * kind of run becomes a list of items with signed amounts: deltaOf makes inputs negative and
 * outputs positive, and moveStock books each one. Recipes are never erased, only marked with
 * deletedAt, and recipeNamed and the list pass over the marked ones. Lookups are bound to the
 * caller's tenant.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow } from '../engine/service';
import type { InventoryItem, ProductionLine, ProductionRecipe } from '../records/stock';
import { put, rowsOf } from '../state';
import { nameOf } from './inventoryItems';
import { moveStock, quantityText } from './stockBook';

/**
 * Quantities are positive for both roles; the sign comes from the role, in deltaOf.
 */
const line = z.strictObject({
  inventoryItemId: z.string(),
  role: z.enum(['INPUT', 'OUTPUT']),
  quantity: z.number().positive(),
});
/**
 * The factor must stay below 1 because deltaOf divides by 1 minus it.
 */
const recipeLine = line.extend({ wasteFactor: z.number().min(0).lt(1).default(0) });
const newRecipe = z.strictObject({
  name: z.string().min(1).max(120),
  notes: z.string().optional(),
  items: z.array(recipeLine).min(2),
});
const notes = z.string().optional();
/**
 * Both shapes are strict, so a body with recipeId and items together fits neither and is refused.
 */
const newRun = z.union([
  z.strictObject({ recipeId: z.string(), multiplier: z.number().positive(), notes }),
  z.strictObject({ items: z.array(line).min(1), notes }),
]);

const recipeView = ({ tenantId, deletedAt, ...recipe }: ProductionRecipe) => recipe;

/** An input takes what is lost in preparing it, too. */
function deltaOf({ role, quantity, wasteFactor }: ProductionLine, batches: number): Decimal {
  // An input of 2 with a wasteFactor of 0.2, made 3 times, gives 6 / 0.8 = 7.5 and so a delta of
  // -7.5. An output of 5 gives 15. Only inputs are rounded, to 4 places, since only they are
  // divided.
  const amount = new Decimal(quantity).times(batches);
  return role === 'OUTPUT'
    ? amount
    : amount.div(new Decimal(1).minus(wasteFactor)).toDecimalPlaces(4).neg();
}

/** The kitchen makes some of its stock out of other stock. */
export const production: Flow = (api, service) => {
  const recipesOf = ({ tenant }: Caller) => rowsOf(service.state.productionRecipes, tenant.id);

  const recipeNamed = (caller: Caller, id: string) =>
    found(
      recipesOf(caller).find((recipe) => recipe.id === id && !recipe.deletedAt),
      'la receta',
    );

  const itemNamed = (caller: Caller, id: string): InventoryItem => {
    const item = service.state.inventoryItems.get(id);
    const isKnown = item?.tenantId === caller.tenant.id && !item.deletedAt;
    return found(isKnown ? item : null, 'el ítem');
  };

  api.get('/production/recipes', (c) => {
    need(c.get('caller'), 'CATALOG_VIEW', 'INVENTORY_VIEW');
    const recipes = recipesOf(c.get('caller')).filter(({ deletedAt }) => !deletedAt);
    return c.json(recipes.map(recipeView));
  });

  api.post('/production/recipes', async (c) => {
    const caller = c.get('caller');
    need(caller, 'CATALOG_COMPOSITE_MANAGE');
    const body = await readBody(c, newRecipe);
    // Searches the deleted recipes too: their names stay taken, and the code of the refusal tells
    // the two cases apart.
    const namesake = recipesOf(caller).find(({ name }) => name === body.name);
    if (namesake) {
      const reason = namesake.deletedAt ? 'HELD_BY_DELETED' : 'DUPLICATE';
      throw new Refusal(409, `PRODUCTION_RECIPE_NAME_${reason}`, 'El nombre ya está en uso.');
    }
    // Called only for its refusal, so that no recipe is stored with an item that the tenant
    // doesn't have.
    for (const { inventoryItemId } of body.items) itemNamed(caller, inventoryItemId);
    // The order of the spread matters: the body may replace the null notes, but not the id, the
    // tenant or deletedAt.
    const recipe = put<ProductionRecipe>(service.state.productionRecipes, {
      notes: null,
      ...body,
      id: newId(),
      tenantId: caller.tenant.id,
      deletedAt: null,
    });
    return c.json(recipeView(recipe), 201);
  });

  api.delete('/production/recipes/:id', (c) => {
    need(c.get('caller'), 'CATALOG_COMPOSITE_MANAGE');
    recipeNamed(c.get('caller'), c.req.param('id')).deletedAt = service.clock.iso();
    return c.body(null, 204);
  });

  api.post('/production/runs', async (c) => {
    const caller = c.get('caller');
    need(caller, 'CATALOG_COMPOSITE_MANAGE', 'INVENTORY_ADJUST');
    const run = await readBody(c, newRun);
    const recipe = 'recipeId' in run ? recipeNamed(caller, run.recipeId) : null;
    const batches = 'recipeId' in run ? run.multiplier : 1;
    const lines =
      'recipeId' in run
        ? (recipe?.items ?? [])
        : run.items.map((one) => ({ ...one, wasteFactor: 0 }));
    // Every item is looked up before the first moveStock, so an unknown one in the last line stops
    // the run while the stock is still untouched.
    const moves = lines.map((one) => ({
      item: itemNamed(caller, one.inventoryItemId),
      delta: deltaOf(one, batches),
    }));
    for (const { item, delta } of moves) {
      moveStock(service, item, delta, {
        type: 'MANUAL_ADJUSTMENT',
        notes: run.notes ?? `Producción${recipe ? `: ${recipe.name}` : ''}`,
        createdByName: nameOf(caller),
      });
    }
    const movements = moves.map(({ item, delta }) => ({
      inventoryItemId: item.id,
      inventoryItemName: item.name,
      delta: quantityText(delta),
    }));
    return c.json({ id: newId(), movements }, 201);
  });
};
