import { RVGridLayoutManagerImpl } from '@shopify/flash-list/dist/recyclerview/layout-managers/GridLayoutManager';

const places = RVGridLayoutManagerImpl.prototype;
const { modifyLayout } = places;

/**
 * When another card of a row becomes its tallest, the library gives all of them their own heights back and measures
 * them once more. What it finds is what it knows, so it leaves the rows below where the shorter card ends, over the
 * taller one. With this, it places them anew.
 */
export function placeBelowTallest() {
  places.modifyLayout = function place(...measured) {
    modifyLayout.apply(this, measured);
    if (this.requiresRepaint) Object.assign(this, { lastSkippedLayoutIndex: 0 });
  };
}
