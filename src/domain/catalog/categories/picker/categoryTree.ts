/*
 * Turns the flat list of categories into roots with their children, and searches that same flat
 * list by name.
 */
import { compareByName } from '@/core/text/collation';
import type { Category } from '../types';

type CategoryBranch = Category & { children: Category[] };

/** Categories nest one level deep; one below that only shows in a search. */
export function buildCategoryTree(categories: readonly Category[]): CategoryBranch[] {
  // Tells an orphan from a child: a category whose parent is missing from the list becomes a root,
  // so it stays reachable.
  const ids = new Set(categories.map(({ id }) => id));
  const sorted = [...categories].sort(compareByName);
  return sorted
    .filter(({ parentId }) => !parentId || !ids.has(parentId))
    .map((root) => ({ ...root, children: sorted.filter(({ parentId }) => parentId === root.id) }));
}

export function filterCategories(categories: readonly Category[], query: string): Category[] {
  const text = query.trim().toLowerCase();
  if (!text) return [];
  // The filter makes a new array, so sorting leaves the caller's list alone.
  return categories.filter(({ name }) => name.toLowerCase().includes(text)).sort(compareByName);
}
