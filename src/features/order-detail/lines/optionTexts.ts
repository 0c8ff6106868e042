import { formatCLP } from '@/core/money/money';
import type { PosOrderItemOption } from '@/domain/orders/types';
import { countedName } from './lineTexts';

type Option = Pick<
  PosOrderItemOption,
  'optionNameSnapshot' | 'quantity' | 'lineTotal' | 'isRemoval' | 'label'
>;

/** What most options are labelled with, which says nothing. */
const PLAIN_LABEL = 'echar';

export function optionText(option: Option): string {
  const { isRemoval, label } = option;
  const note = label && label.toLowerCase() !== PLAIN_LABEL ? ` (${label})` : '';
  return `${isRemoval ? 'Sin ' : '+ '}${countedName(option)}${note}`;
}

/** Nothing for an option that is free. */
export function optionAmount({ lineTotal }: Option): string {
  const amount = Number(lineTotal);
  if (amount === 0) return '';
  return amount > 0 ? `+ ${formatCLP(amount)}` : formatCLP(amount);
}
