/*
 * Sets up the kitchen displays of the restaurant, each with the menu categories it shows. These
 * come from the sample menu by the name of the station that prints them.
 */
import { idOf } from '../engine/ids';
import { newDisplayToken } from '../flows/kitchenLines';
import type { KdsScreenRow } from '../records/kitchen';
import { put, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { categoryId } from './catalog';
import { SAMPLE_MENU } from './menu';

export const stationId = (name: string): string => idOf(`station ${name}`);

/** Kitchen and bar at Centro, one station for everything at Concón. */
export function addStations(state: State): void {
  // Without `prints` the list of categories stays empty. The check of `prints` inside the filter
  // matters: otherwise a category without a station would equal the missing value and slip in.
  const add = (name: string, type: KdsScreenRow['type'], locationId: string, prints?: string) =>
    put<KdsScreenRow>(state.kdsScreens, {
      id: stationId(name),
      tenantId: RESTAURANT,
      name,
      type,
      locationId,
      filterCategoryIds: SAMPLE_MENU.filter(({ station }) => prints && station === prints).map(
        (category) => categoryId(category.name),
      ),
      filterDiningModes: [],
      // What lies on the shelf needs no cook.
      configJson: { alertAfterMinutes: 10, uncookedCategoryIds: [categoryId('Almacén')] },
      isActive: true,
      displayToken: newDisplayToken(),
      deletedAt: null,
    });
  // The last argument has to match the `station` of the menu's categories to the letter; the first
  // is only the display's name.
  add('Cocina', 'KITCHEN', BRANCHES.center, 'COCINA');
  add('Barra', 'BAR', BRANCHES.center, 'BARRA');
  // No station is named, so this display filters by no category.
  add('Parrilla', 'KITCHEN', BRANCHES.beach);
}
