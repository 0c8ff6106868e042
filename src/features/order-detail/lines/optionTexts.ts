/*
 * Words an option of an order line, and the amount that it adds or takes off.
 */
import { formatCLP } from '@/core/money/money';
import { isRemoval } from '@/domain/orders/optionNames';
import type { PosOrderItemOption } from '@/domain/orders/types';
import { countedName } from './lineTexts';

type Option = Pick<
  PosOrderItemOption,
  'optionNameSnapshot' | 'quantity' | 'lineTotal' | 'isRemoval' | 'label'
>;

/** What most options are labelled with, which says nothing. */
const PLAIN_LABEL = 'echar';

export function optionText(option: Option): string {
  const { label } = option;
  const name = countedName(option);
  const note = label && label.toLowerCase() !== PLAIN_LABEL ? ` (${label})` : '';
  // A removal such as "Sin Palta" goes without the plus, which would contradict it.
  return `${isRemoval(name) ? '' : '+ '}${name}${note}`;
}

/** Nothing for an option that is free. */
export function optionAmount({ lineTotal }: Option): string {
  const amount = Number(lineTotal);
  if (amount === 0) return '';
  // A negative amount brings its own sign, as in "-$500"; a positive one needs the plus put before
  // it.
  return amount > 0 ? `+ ${formatCLP(amount)}` : formatCLP(amount);
}
