import { formatQuantity } from '@/core/text/quantity';
import type { KdsItem } from '@/domain/kitchen/screens/types';
import { isRemoval, optionName } from '@/domain/orders/optionNames';

const times = (quantity: number) => (quantity > 1 ? `${quantity}× ` : '');

/** How much of a dish is wanted. Pieces of the same weight may share a line. */
export function amountText({
  quantity,
  measureQuantity,
  measureUnit,
}: Pick<KdsItem, 'quantity' | 'measureQuantity' | 'measureUnit'>) {
  if (!measureQuantity) return `${quantity}×`;
  const weight = `${formatQuantity(measureQuantity)}\u00a0${measureUnit ?? ''}`.trim();
  return times(quantity) + weight;
}

/** A line that ends in "Sin" would leave the cook guessing without what. */
const keepSinWithNext = (text: string) => text.replace(/(×|\bsin) /gi, '$1\u00a0');

/** How a dish is wanted: what is left out, a text each, and the rest in one. */
export function optionTexts({ options }: Pick<KdsItem, 'options'>) {
  const textOf = (option: KdsItem['options'][number]) =>
    keepSinWithNext(times(option.quantity) + optionName(option));
  const isLeftOut = (option: KdsItem['options'][number]) => isRemoval(optionName(option));
  return {
    leftOut: [...new Set(options.filter(isLeftOut).map(textOf))],
    chosen: options
      .filter((option) => !isLeftOut(option))
      .map(textOf)
      .join('\u00a0· '),
  };
}

export const componentNames = ({ components }: Pick<KdsItem, 'components'>) =>
  components.map(({ productNameSnapshot }) => productNameSnapshot).join(', ');
