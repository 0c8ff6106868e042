import type { DraftItem } from '@/domain/orders/types';

/** Of some changes only the server knows: its reason names the product, which the app's own words don't. */
export function refusedLine(
  error: unknown,
  lines: readonly Pick<DraftItem, 'name'>[],
): string | undefined {
  const reason = error instanceof Error ? error.message : '';
  return lines
    .map(({ name }) => name)
    .filter((name) => reason.includes(withoutVariant(name)))
    .sort((a, b) => b.length - a.length)[0];
}

const withoutVariant = (name: string) => name.replace(/ \([^()]*\)$/, '');
