/*
 * Shows the price for one unit above the field in which the weight is typed, and gives that field
 * the error for a weight that is too heavy. The text itself belongs to the dialog.
 */
import { formatCLP } from '@/core/money/money';
import type { ProductVariant } from '@/domain/catalog/products/types';
import type { ServerAmount } from '@/domain/orders/types';
import { QuantityField, Text } from '@/ui';
import { tooHeavy } from './readWeight';

type WeightFieldProps = {
  price: ServerAmount | null;
  measureUnit: ProductVariant['measureUnit'];
  value: string;
  autoFocus: boolean;
  onChangeText: (weight: string) => void;
  onSubmitEditing: () => void;
};

export function WeightField({ price, measureUnit, value, ...field }: WeightFieldProps) {
  // Without a unit the caption, the label and the weight limit go by "un", while the field below
  // shows "kg".
  const unit = measureUnit ?? 'un';
  return (
    <>
      <Text variant="caption" tone="muted">
        {`${formatCLP(price)} por ${unit}`}
      </Text>
      <QuantityField
        label={`Cantidad (${unit})`}
        placeholder="Ej. 0,350"
        // Also what is sold in a unit that nobody named is weighed.
        unit={measureUnit ?? 'kg'}
        isWeighed
        value={value}
        error={tooHeavy(value, unit)}
        {...field}
      />
    </>
  );
}
