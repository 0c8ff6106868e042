import { formatQuantity } from '@/core/text/quantity';
import { stockHealth } from '@/domain/stock/inventory/stockHealth';

type Stocked = Parameters<typeof stockHealth>[0];

/** What is running out among the items, as the header tells: "2 sin stock · 3 bajo". Empty for none. */
export function stockAlerts(items: readonly Stocked[]): string {
  const levels = items.map((item) => stockHealth(item).level);
  const count = (wanted: string) => levels.filter((level) => level === wanted).length;
  const [out, low] = [count('out'), count('low')];
  return [out && `${formatQuantity(out)} sin stock`, low && `${formatQuantity(low)} bajo`]
    .filter(Boolean)
    .join(' · ');
}
