/*
 * Shows what a buyer should know before buying a product: its description, the deposit on its
 * container and the minimum age. Each part appears only when the product has it, and without any
 * of them the whole card is left out.
 */
import ScrollText from 'lucide-react-native/icons/scroll-text';
import { View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { DetailRow, FormCollapsible, Text } from '@/ui';
import { ProductDetailSurface } from './ProductDetailSurface';

export function ProductConditions({ product }: { product: Product }) {
  const { description, depositAmount, ageRestriction } = product;
  // The amount is turned into a number first: null gives 0 and undefined gives NaN, and neither is
  // above 0. So "0" shows no deposit row, while "500" does.
  const hasDeposit = Number(depositAmount) > 0;
  if (!description && !hasDeposit && !ageRestriction) return null;
  return (
    <ProductDetailSurface>
      <FormCollapsible icon={ScrollText} title="Descripción y condiciones">
        <View>
          {description ? (
            <>
              <Text tone="muted">Descripción</Text>
              <Text>{description}</Text>
            </>
          ) : null}
          {hasDeposit ? (
            <DetailRow label="Depósito de envase" value={formatCLP(depositAmount)} />
          ) : null}
          {ageRestriction ? (
            <DetailRow label="Edad mínima" value={`${ageRestriction} años`} />
          ) : null}
        </View>
      </FormCollapsible>
    </ProductDetailSurface>
  );
}
