import type { KdsItem } from '@/domain/kitchen/screens/types';

/** What a ticket asks for no longer, of all that somebody may be making right now. */
export function takenOffLines(
  before: readonly KdsItem[],
  now: readonly KdsItem[],
  /** No press counted: any of its dishes may be begun. */
  wasOutdated: boolean,
): KdsItem[] {
  const known = new Set(before.map(({ id }) => id));
  const isWrittenAnew = ({ productNameSnapshot }: KdsItem) =>
    now.some((line) => !known.has(line.id) && line.productNameSnapshot === productNameSnapshot);
  return before.flatMap((line) => {
    const { id, kdsStatus, quantity } = line;
    const isAtWork = kdsStatus !== 'READY' && (wasOutdated || kdsStatus !== 'PENDING');
    const left = now.find((known) => known.id === id)?.quantity ?? 0;
    if (!isAtWork || left >= quantity || (left === 0 && isWrittenAnew(line))) return [];
    return { ...line, quantity: quantity - left };
  });
}
