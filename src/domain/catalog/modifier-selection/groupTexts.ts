import { toDecimal } from '@/core/money/money';
import { isMultiStepper } from './groupRules';
import type { EffectiveModifierGroup } from './types';

type Counts = Readonly<Record<string, number>>;

/** The price change that all options of a group with quantities share, as the first one has it. */
export function uniformDelta(group: EffectiveModifierGroup) {
  const [first] = group.options;
  if (!first || !isMultiStepper(group)) return null;
  const delta = toDecimal(first.priceDelta);
  const isUniform = group.options.every(({ priceDelta }) => delta.equals(priceDelta));
  return isUniform && !delta.isZero() ? first.priceDelta : null;
}

/** "Elige hasta 3 · 1 incluida(s)" */
export function groupHint(group: EffectiveModifierGroup): string | undefined {
  const { minSelect, maxSelect, freeIncludedQuantity } = group;
  const parts: string[] = [];
  if (isMultiStepper(group)) parts.push(`Elige hasta ${maxSelect}`);
  else if (minSelect > 1) parts.push(`Elige ${minSelect}`);
  if (freeIncludedQuantity > 0) parts.push(`${freeIncludedQuantity} incluida(s)`);
  return parts.join(' · ') || undefined;
}

/** What is left of the pool that a group draws on. */
export function poolInfoForGroup(
  { creditPoolId }: Pick<EffectiveModifierGroup, 'creditPoolId'>,
  creditsByPool: Counts,
  unitsByPool: Counts,
) {
  const credits = creditsByPool[creditPoolId ?? ''];
  if (credits === undefined) return { creditFull: false };
  const used = unitsByPool[creditPoolId ?? ''] ?? 0;
  return {
    creditHint: `${Math.max(0, credits - used)}/${credits} créditos`,
    creditFull: used >= credits,
  };
}
