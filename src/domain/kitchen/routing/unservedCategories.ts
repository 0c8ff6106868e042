import type { Category } from '@/domain/catalog/categories/types';
import type { KdsScreen } from '../screens/types';

type Station = Pick<KdsScreen, 'filterCategoryIds' | 'filterDiningModes' | 'configJson'>;

/**
 * The categories with products that none of a branch's stations receives: ordered, nobody would cook
 * them. Without stations the kitchen works with paper.
 */
export function unservedCategories<Some extends Pick<Category, 'id'> & Partial<Category>>(
  categories: readonly Some[],
  stations: readonly Station[],
): Some[] {
  if (!leavesSomeOut(stations)) return [];
  const known = new Set(
    stations.flatMap((station) => [...station.filterCategoryIds, ...uncookedCategoryIds(station)]),
  );
  return categories.filter(({ id, productCount }) => productCount !== 0 && !known.has(id));
}

export const receivesAllCategories = ({ filterCategoryIds }: Pick<Station, 'filterCategoryIds'>) =>
  filterCategoryIds.length === 0;

/**
 * Whether a branch's stations receive only the categories that somebody has chosen for them. One that receives all
 * does so for its own ways of eating, and one for deliveries cooks nothing for the tables. Which other ways a branch
 * has, only its stations tell: a café without deliveries misses nobody for them.
 */
export function leavesSomeOut(stations: readonly Station[]): boolean {
  const modes = stations.flatMap(({ filterDiningModes: own }) =>
    own.length > 0 ? own : (['DINE_IN'] as const),
  );
  const open = stations.filter(receivesAllCategories);
  return modes.some((mode) =>
    open.every(({ filterDiningModes: own }) => own.length > 0 && !own.includes(mode)),
  );
}

/** Those that somebody has said need no kitchen, such as what comes from a shelf. */
export function uncookedCategoryIds({ configJson }: Pick<KdsScreen, 'configJson'>): string[] {
  const ids = configJson.uncookedCategoryIds;
  return Array.isArray(ids) ? ids.filter((id) => typeof id === 'string') : [];
}
