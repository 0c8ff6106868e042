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

const numberIn = (text: string) => {
  const typed = Number(text);
  return text.trim() === '' || Number.isNaN(typed) ? null : typed;
};
