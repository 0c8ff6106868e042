import type { KdsItem } from '@/domain/kitchen/screens/types';

const times = (quantity: number) => (quantity > 1 ? `${quantity}× ` : '');

/** A line that ends in "Sin" would leave the cook guessing without what. */
const keepSinWithNext = (text: string) => text.replace(/(×|\bsin) /gi, '$1\u00a0');

export const optionTexts = ({ options }: Pick<KdsItem, 'options'>) =>
  options
    .map((option) => keepSinWithNext(times(option.quantity) + option.optionNameSnapshot))
    .join('\u00a0· ');

export const componentNames = ({ components }: Pick<KdsItem, 'components'>) =>
  components.map(({ productNameSnapshot }) => productNameSnapshot).join(', ');
