/*
 * Keeps the product categories of a business as a tree of at most two levels, with names that are
 * unique among siblings. addCollection runs the routes and calls back into the checks here:
 * checkCategory for a category about to be saved and refuseChildren for a deletion. The checks
 * compare a category with the others of its tenant that are not deleted. Each category goes out
 * with its number of products, counted from the product rows.
 */
import { z } from 'zod';
import { addCollection } from '../engine/collection';
import { Refusal } from '../engine/refusal';
import type { Caller, Flow } from '../engine/service';
import type { Category } from '../records/catalog';
import { rowsOf, type State } from '../state';
import { count, nullableText } from './catalogBodies';

/**
 * The category itself is left out, as otherwise saving it again would clash with its own name.
 */
const othersOf = (state: State, { id, tenantId }: Category) =>
  rowsOf(state.categories, tenantId).filter((other) => other.id !== id && !other.deletedAt);

/**
 * Capitals and outer spaces do not matter but accents do: "Café" equals " café" and differs from
 * "Cafe".
 */
const sameName = (a: string, b: string) =>
  a.trim().localeCompare(b.trim(), 'es', { sensitivity: 'accent' }) === 0;

/**
 * Serves both a deletion, which would leave the children without a parent, and a move below
 * another category, which would push them to a third level.
 */
function refuseChildren(category: Category, state: State): void {
  if (othersOf(state, category).every(({ parentId }) => parentId !== category.id)) return;
  throw new Refusal(409, 'CATEGORY_HAS_CHILDREN', 'La categoría tiene subcategorías.');
}

/**
 * Keeps the tree at two levels from both sides. With "Jugos" under "Bebidas", nothing can go under
 * "Jugos", and "Bebidas" cannot go under another category because "Jugos" would end up third.
 */
function checkPlace(next: Category, state: State): void {
  if (!next.parentId) return;
  // Has to come before the lookup: othersOf leaves the category out, so its own id would be
  // reported as a missing parent.
  if (next.parentId === next.id) {
    throw new Refusal(400, 'CATEGORY_SELF_PARENT', 'Una categoría no puede ser su propio padre.');
  }
  const parent = othersOf(state, next).find(({ id }) => id === next.parentId);
  if (!parent) throw new Refusal(404, 'CATEGORY_PARENT_NOT_FOUND', 'No existe la categoría padre.');
  if (parent.parentId) {
    throw new Refusal(400, 'CATEGORY_MAX_DEPTH', 'Una subcategoría no puede tener subcategorías.');
  }
  refuseChildren(next, state);
}

function checkCategory(next: Category, state: State): void {
  checkPlace(next, state);
  // Only siblings are compared, so "Otros" may exist under two different parents. Top-level
  // categories share the parent null and are siblings of each other.
  const isRepeated = othersOf(state, next).some(
    ({ name, parentId }) => parentId === next.parentId && sameName(name, next.name),
  );
  if (isRepeated) {
    throw new Refusal(409, 'CATEGORY_NAME_DUPLICATE', 'Ya existe una categoría con ese nombre.');
  }
}

function countProducts(state: State, tenantId: string): Map<string | null, number> {
  const counts = new Map<string | null, number>();
  // Products without a category are counted under the key null. Deleted products do not count.
  for (const { categoryId, deletedAt } of rowsOf(state.products, tenantId)) {
    if (!deletedAt) counts.set(categoryId, 1 + (counts.get(categoryId) ?? 0));
  }
  return counts;
}

export const categories: Flow = (api, service) => {
  /** Once for each call, whose list may have a hundred categories. */
  const countsFor = new WeakMap<Caller, ReturnType<typeof countProducts>>();

  addCollection<Category>(api, service, {
    path: 'categories',
    what: 'la categoría',
    rows: (state) => state.categories,
    body: z.strictObject({
      name: z.string().min(1),
      description: nullableText.optional(),
      parentId: nullableText.optional(),
      color: nullableText.optional(),
      iconUrl: nullableText.optional(),
      ticketPriority: count.optional(),
      printStation: nullableText.optional(),
      isActive: z.boolean().optional(),
      sortOrder: count.optional(),
    }),
    // A new category goes to the end: with three rows numbered 0, 1 and 2 it gets 3.
    defaults: ({ tenant }) => ({
      name: '',
      description: null,
      parentId: null,
      color: null,
      iconUrl: null,
      imageUrl: null,
      ticketPriority: 0,
      printStation: null,
      isActive: true,
      sortOrder: rowsOf(service.state.categories, tenant.id).length,
    }),
    view({ tenantId, deletedAt, ...category }, caller) {
      // The first category shown counts all products of the tenant and the rest reuse that map.
      // The key is the caller object, so a caller kept beyond one call would go on showing the old
      // counts.
      const counts = countsFor.get(caller) ?? countProducts(service.state, tenantId);
      countsFor.set(caller, counts);
      return { ...category, productCount: counts.get(category.id) ?? 0 };
    },
    filters: ['isActive'],
    searchIn: ['name'],
    order: (a, b) => a.sortOrder - b.sortOrder,
    may: { create: 'CATALOG_EDIT_PRODUCT', change: 'CATALOG_EDIT_PRODUCT' },
    check: checkCategory,
    checkDelete: refuseChildren,
    notDeleted: 'CATEGORY_NOT_DELETED',
  });
};
