import { addToast } from '@/core/notices/addToast';

/** One dish may stand in several lines, with other options in each. */
export function tellOfNewPrices(names: readonly string[]) {
  if (names.length === 0) return;
  addToast({
    title: `Cambió el precio de ${[...new Set(names)].join(', ')}`,
    color: 'warning',
  });
}
