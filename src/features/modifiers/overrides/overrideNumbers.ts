import type { RuleNumbers } from '@/domain/catalog/modifiers/types';

type NumberTexts = { min: string; max: string; free: string };

/** An empty text inherits, 0 replaces. */
export const numberTexts = (rule?: RuleNumbers): NumberTexts => ({
  min: String(rule?.minSelect ?? ''),
  max: String(rule?.maxSelect ?? ''),
  free: String(rule?.freeIncludedQuantity ?? ''),
});

export const overrideNumbers = ({ min, max, free }: NumberTexts): RuleNumbers => ({
  minSelect: numberIn(min),
  maxSelect: numberIn(max),
  freeIncludedQuantity: numberIn(free),
});

/** What an exception leaves empty. */
export type GeneralRange = { minSelect: number; maxSelect: number };

/** Nobody could choose enough, and the product would not be sold. */
export const asksTooMuch = ({ minSelect, maxSelect }: RuleNumbers, general: GeneralRange) =>
  (minSelect ?? general.minSelect) > (maxSelect ?? general.maxSelect);

const numberIn = (text: string) => {
  const typed = Number(text);
  return text.trim() === '' || Number.isNaN(typed) ? null : typed;
};
