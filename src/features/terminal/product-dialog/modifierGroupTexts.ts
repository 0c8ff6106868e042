import { formatCLP, toDecimal } from '@/core/money/money';
import {
  groupUnits,
  isGroupUnmet,
  isSingleSelect,
} from '@/domain/catalog/modifier-selection/groupRules';
import { poolInfoForGroup, uniformDelta } from '@/domain/catalog/modifier-selection/groupTexts';
import type {
  EffectiveModifierGroup,
  ModifierChoice,
} from '@/domain/catalog/modifier-selection/types';
import type { ServerAmount } from '@/domain/orders/types';

type Choices = readonly ModifierChoice[];

/** Credits, or units chosen, by pool. */
type PoolCounts = Readonly<Record<string, number>>;

/** "+$500". Headings have a longer minus sign than the prices in a row. */
export function signedPrice(priceDelta: ServerAmount, minus: '−' | '-') {
  const delta = toDecimal(priceDelta);
  return `${delta.isNegative() ? minus : '+'}${formatCLP(delta.abs())}`;
}

type GroupStatus = {
  text: string;
  tone: 'muted' | 'warning' | 'accent' | 'faint';
};

/** What the cashier sees of a group at a glance. */
export function groupStatus(group: EffectiveModifierGroup, units: number, locked: boolean) {
  const status = (text: string, tone: GroupStatus['tone']): GroupStatus => ({ text, tone });
  if (locked) return status('Elegí variante', 'muted');
  if (isGroupUnmet(group, units)) return status('Falta elegir', 'warning');
  if (units > 0) return status(`${units} elegido${units === 1 ? '' : 's'}`, 'accent');
  return status(group.required ? 'Obligatorio' : 'Opcional', 'faint');
}

/** "2× Queso, Tocino +1" */
export function chosenSummary(
  { options, ingredientMode }: EffectiveModifierGroup,
  choices: Choices,
) {
  const names = choices.flatMap(({ optionId, qty }) => {
    const option = options.find(({ id }) => id === optionId);
    if (!option) return [];
    if (ingredientMode) return `Sin ${option.name}`;
    return qty > 1 ? `${qty}× ${option.name}` : option.name;
  });
  if (names.length <= 2) return names.join(', ');
  return `${names.slice(0, 2).join(', ')} +${names.length - 2}`;
}

/** "Hasta 3 · 1 incluida · +$500 c/u" */
export function ruleHints(
  group: EffectiveModifierGroup,
  choices: Choices,
  creditsByPool: PoolCounts,
  unitsByPool: PoolCounts,
) {
  const { minSelect, maxSelect, freeIncludedQuantity } = group;
  const hints: string[] = [];
  // Nothing limits what is left out.
  if (!isSingleSelect(group) && !group.ingredientMode) hints.push(`Hasta ${maxSelect}`);
  else if (minSelect > 1) hints.push(`Elegí ${minSelect}`);
  if (freeIncludedQuantity > 0) {
    const left = Math.max(0, freeIncludedQuantity - groupUnits(choices));
    hints.push(`${left} ${left === 1 ? 'incluida' : 'incluidas'}`);
  }
  const delta = uniformDelta(group);
  if (delta !== null) hints.push(`${signedPrice(delta, '−')} c/u`);
  const { creditHint } = poolInfoForGroup(group, creditsByPool, unitsByPool);
  if (creditHint) hints.push(creditHint);
  return hints.join(' · ');
}

/**
 * How much of each chosen option the group includes, given out in the order of the list. The price of
 * the line goes by the order of choosing, and by the pool of a group that draws on one.
 */
export function freeUnitsByOption(
  { options, freeIncludedQuantity }: EffectiveModifierGroup,
  choices: Choices,
) {
  const free: Record<string, number> = {};
  let left = freeIncludedQuantity;
  for (const { id } of options) {
    const units = choices.find(({ optionId }) => optionId === id)?.qty ?? 0;
    const given = Math.min(left, units);
    if (given > 0) free[id] = given;
    left -= given;
  }
  return free;
}

export const INCLUDED = 'Incluido';

/** The price beside an option. `free` units of those chosen cost nothing. */
export const optionPriceText = (priceDelta: ServerAmount, qty: number, free = 0) =>
  toDecimal(priceDelta).isZero() || (qty > 0 && free >= qty)
    ? INCLUDED
    : signedPrice(priceDelta, '-');
