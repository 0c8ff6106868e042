/*
 * Builds the one-line texts of an order line: its quantity, its name and its details. The longer
 * ones join a list of pieces after dropping the empty ones, so no separator is left hanging.
 * dishesAndDetail builds on itemDetail, and that on countedName, which optionTexts uses as well.
 */
import { formatMeasure } from '@/core/money/money';
import { partsText } from '@/domain/orders/comboParts';
import { type DishWishes, wishesText } from '@/domain/orders/dishWishes';
import { withoutOfflineMark } from '@/domain/orders/offlineMark';
import { optionName } from '@/domain/orders/optionNames';
import type { PosOrderItem } from '@/domain/orders/types';

type Measure = Pick<PosOrderItem, 'quantity' | 'measureQuantity' | 'measureUnit'>;
type Names = Pick<PosOrderItem, 'productNameSnapshot' | 'variantNameSnapshot'>;
type Choices = Partial<DishWishes> & {
  options: readonly Pick<
    PosOrderItem['options'][number],
    'optionNameSnapshot' | 'quantity' | 'isRemoval'
  >[];
};

/** Pieces of the same weight may share a line. */
export function qtyLabel({ quantity, measureQuantity, measureUnit }: Measure) {
  // A weight needs both its number and its unit; if either is missing, the count stands alone.
  if (!measureQuantity || !measureUnit) return `${quantity}×`;
  const weight = `${formatMeasure(measureQuantity)} ${measureUnit}`;
  // The weight is that of one piece and not the sum: three pieces of half a kilo read "3× 0.5 kg".
  return quantity > 1 ? `${quantity}× ${weight}` : weight;
}

export const itemName = ({ productNameSnapshot, variantNameSnapshot }: Names) =>
  [productNameSnapshot, variantNameSnapshot].filter(Boolean).join(' · ');

/**
 * An empty join becomes null here, which dishesAndDetail filters out again.
 */
export const itemDetail = ({ options, ...dish }: Choices): string | null =>
  [...options.map(countedName), withoutOfflineMark(wishesText(dish))].filter(Boolean).join(' · ') ||
  null;

/** Two of the same combo are told apart by their dishes. */
export const dishesAndDetail = ({
  components,
  ...line
}: Choices & Pick<PosOrderItem, 'components'>) =>
  [partsText(components ?? []), itemDetail(line)].filter(Boolean).join(' · ');

/**
 * The count shows from two on: "Palta", then "Palta ×2".
 */
export const countedName = (option: Choices['options'][number]) =>
  option.quantity > 1 ? `${optionName(option)} ×${option.quantity}` : optionName(option);

/** The name that the catalogue gives to the variant of a product without any. */
export const isOnlyVariant = (name: string) => /^\s*[uú]nico\s*$/i.test(name);
