/*
 * Runs the library's grid layout by itself, with two columns and the patch applied, and checks
 * where each card begins as the tallest one changes. `draw` repeats measuring and placing on the
 * same manager, so every call starts from the layout that the previous one left.
 */
import { RVGridLayoutManagerImpl } from '@shopify/flash-list/dist/recyclerview/layout-managers/GridLayoutManager';
import { placeBelowTallest } from './placeBelowTallest';

placeBelowTallest();

test('a row begins below the tallest card above it, whichever that is by now', () => {
  const list = new RVGridLayoutManagerImpl({
    windowSize: { width: 400, height: 800 },
    maxColumns: 2,
    horizontal: false,
    optimizeItemArrangement: true,
    getItemType: () => 'card',
    overrideItemLayout: () => undefined,
  });
  /** Draws and measures the cards until they stand. */
  function draw(...heights: number[]) {
    for (let turn = 0; turn < 5; turn++) {
      const measured = heights.map((height, index) => {
        // A card is measured no lower than the minimum height its last layout gave it: 50 becomes
        // 70 beside a card of 70.
        const { minHeight = 0 } = list.getLayoutCount() > index ? list.getLayout(index) : {};
        return { index, dimensions: { width: 200, height: Math.max(height, minHeight) } };
      });
      // Cleared before each pass, so the final check tells whether the last pass still wanted
      // another.
      list.requiresRepaint = false;
      list.modifyLayout(measured, heights.length);
    }
    return heights.map((_height, index) => list.getLayout(index).y);
  }
  expect(draw(50, 70, 50, 50)).toEqual([0, 0, 70, 70]);
  expect(draw(70, 50, 50, 50)).toEqual([0, 0, 70, 70]);
  // Without a 70 in the first row, the second moves up to 50; its own tallest card has nothing
  // below to push.
  expect(draw(50, 50, 50, 70)).toEqual([0, 0, 50, 50]);
  expect(list.requiresRepaint).toBe(false);
});
