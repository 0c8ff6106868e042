import type { Category } from '@/domain/catalog/categories/types';

type CategoryRowItem = { id: string; category: Category; isNested: boolean };

/**
 * Every category once, in the order of the list: the top ones, each followed by its own. One whose
 * parent is missing, or lies below another one, stands at the top.
 */
export function categoryRows(categories: readonly Category[]): CategoryRowItem[] {
  const topIds = new Set(categories.filter(({ parentId }) => !parentId).map(({ id }) => id));
  const isNested = ({ parentId }: Category) => parentId != null && topIds.has(parentId);
  const nested = categories.filter(isNested);
  return categories
    .filter((category) => !isNested(category))
    .flatMap((root) => [
      { id: root.id, category: root, isNested: false },
      ...nested
        .filter(({ parentId }) => parentId === root.id)
        .map((category) => ({ id: category.id, category, isNested: true })),
    ]);
}
