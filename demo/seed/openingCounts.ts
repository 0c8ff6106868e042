import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { businessDateAt } from '../flows/openingCounts';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { itemId } from './inventory';

type SampleLine = [item: string, expected: string, counted: string];

/** Yesterday, the day before, and so on. */
const SAMPLE_COUNTS: SampleLine[][] = [
  [
    ['Torta tres leches', '4', '4'],
    ['Reineta', '3.5', '3.1'],
  ],
  [
    ['Torta tres leches', '5', '3'],
    ['Reineta', '2', '2.25'],
  ],
];

const DAY_MS = 24 * 60 * 60_000;

/** What the Centro branch counted on the days before. */
export function addOpeningCounts(service: Service): void {
  SAMPLE_COUNTS.forEach((lines, index) => {
    const day = new Date(service.clock.now().getTime() - (index + 1) * DAY_MS);
    const businessDate = businessDateAt(service, BRANCHES.center, day);
    put(service.state.openingCounts, {
      id: idOf(`opening count ${index}`),
      tenantId: RESTAURANT,
      branchId: BRANCHES.center,
      businessDate,
      lines: lines.map(([item, expectedQuantity, countedQuantity]) => ({
        inventoryItemId: itemId(item),
        expectedQuantity,
        countedQuantity,
      })),
    });
  });
}
