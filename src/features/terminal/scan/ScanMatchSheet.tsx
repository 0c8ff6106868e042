/*
 * Lists the products that one scanned code matched, each with its price or "Sin precio" when it
 * has none. A press only hands the product to `onPick`, so it is the caller who has to take the
 * sheet away.
 */
import { formatCLP } from '@/core/money/money';
import type { Product } from '@/domain/catalog/products/types';
import { FormSheet, ListRow } from '@/ui';

type ScanMatchSheetProps = {
  code: string;
  items: readonly Product[];
  onPick: (product: Product) => void;
  onClose: () => void;
};

/** The choice among the products that one code stands for. */
export function ScanMatchSheet({ code, items, onPick, onClose }: ScanMatchSheetProps) {
  return (
    <FormSheet title={`Resultados para "${code}"`} onClose={onClose}>
      {items.map((product) => (
        <ListRow
          key={product.id}
          title={product.name}
          subtitle={product.defaultPrice == null ? 'Sin precio' : formatCLP(product.defaultPrice)}
          onPress={() => onPick(product)}
        />
      ))}
    </FormSheet>
  );
}
