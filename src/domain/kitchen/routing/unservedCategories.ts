import type { Category } from '@/domain/catalog/categories/types';
import type { KdsScreen } from '../screens/types';

type Station = Pick<KdsScreen, 'filterCategoryIds' | 'configJson'>;

/**
 * The categories with products that none of a branch's stations receives: ordered, nobody would cook
 * them. Without stations the kitchen works with paper.
 */
export function unservedCategories<Some extends Pick<Category, 'id'> & Partial<Category>>(
  categories: readonly Some[],
  stations: readonly Station[],
): Some[] {
  if (stations.some(({ filterCategoryIds }) => filterCategoryIds.length === 0)) return [];
  const known = new Set(
    stations.flatMap((station) => [...station.filterCategoryIds, ...uncookedCategoryIds(station)]),
  );
  return stations.length > 0
    ? categories.filter(({ id, productCount }) => productCount !== 0 && !known.has(id))
    : [];
}

/** Those that somebody has said need no kitchen, such as what comes from a shelf. */
export function uncookedCategoryIds({ configJson }: Pick<KdsScreen, 'configJson'>): string[] {
  const ids = configJson.uncookedCategoryIds;
  return Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : [];
}
