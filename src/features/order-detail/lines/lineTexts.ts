import { formatMeasure } from '@/core/money/money';
import type { PosOrderItem } from '@/domain/orders/types';

type Measure = Pick<PosOrderItem, 'quantity' | 'measureQuantity' | 'measureUnit'>;
type Names = Pick<PosOrderItem, 'productNameSnapshot' | 'variantNameSnapshot'>;
type Choices = Pick<PosOrderItem, 'notes'> & {
  options: readonly Pick<PosOrderItem['options'][number], 'optionNameSnapshot' | 'quantity'>[];
};

export const qtyLabel = ({ quantity, measureQuantity, measureUnit }: Measure) =>
  measureQuantity && measureUnit
    ? `${formatMeasure(measureQuantity)} ${measureUnit}`
    : `${quantity}×`;

export const itemName = ({ productNameSnapshot, variantNameSnapshot }: Names) =>
  [productNameSnapshot, variantNameSnapshot].filter(Boolean).join(' · ');

export const itemDetail = ({ options, notes }: Choices): string | null =>
  [...options.map(countedName), notes].filter(Boolean).join(' · ') || null;

export const countedName = ({ optionNameSnapshot, quantity }: Choices['options'][number]) =>
  quantity > 1 ? `${optionNameSnapshot} ×${quantity}` : optionNameSnapshot;

/** The name that the catalogue gives to the variant of a product without any. */
export const isOnlyVariant = (name: string) => /^\s*[uú]nico\s*$/i.test(name);
