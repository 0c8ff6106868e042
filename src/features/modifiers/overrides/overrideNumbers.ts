import { isWhole, NOT_IN_PARTS } from '@/core/text/quantity';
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

/** What is wrong with an exception. Where nobody could choose enough, the product would not be sold. */
export function overrideProblem(texts: NumberTexts, general: GeneralRange): string | null {
  if (![texts.min, texts.max, texts.free].every(isWhole)) return NOT_IN_PARTS;
  const { minSelect, maxSelect } = overrideNumbers(texts);
  const asksTooMuch = (minSelect ?? general.minSelect) > (maxSelect ?? general.maxSelect);
  return asksTooMuch ? 'el mínimo no puede superar al máximo.' : null;
}

const numberIn = (text: string) => {
  const typed = Number(text);
  return text.trim() === '' || Number.isNaN(typed) ? null : typed;
};
