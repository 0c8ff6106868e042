/*
 * Records the opening counts of the last two days at the Centro branch, some matching what was
 * expected and some not. Dates are counted back from the branch's own today, so they stay next to
 * the present whenever the demo runs.
 */
import { addDays } from '@/core/dates/calendarDate';
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import { branchNamed, todayAt } from '../flows/reports/sales';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { itemId } from './inventory';

/**
 * Quantities are text, as in the stock rows. 'Reineta' was expected at '3.5' and counted at '3.1',
 * which is 0.4 short.
 */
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

/** What the Centro branch counted on the days before. */
export function addOpeningCounts(service: Service): void {
  const today = todayAt(service, branchNamed(service, BRANCHES.center));
  SAMPLE_COUNTS.forEach((lines, index) => {
    // Index 0 gives -1, which is yesterday; without the added one the first count would fall on
    // today.
    const businessDate = addDays(today, -(index + 1));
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
