/*
 * Lists a variant's active branches, each with a row for its own price and availability. It joins
 * two queries: the branches give the rows and their order, and the branch prices give each row its
 * override, if there is one. Where several prices name the same branch, the last one counts, as it
 * does when useBranchPriceRow saves.
 */
import Store from 'lucide-react-native/icons/store';
import { Fragment } from 'react';
import { View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useBranches } from '@/domain/branches/branchQueries';
import { useBranchPrices } from '@/domain/catalog/products/branchPriceQueries';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { FormSection, RowSeparator, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { BranchPriceRow } from './components/BranchPriceRow';

/** What single branches change of a variant. A business with one branch has nothing to see here. */
export function BranchPriceSection({ variant }: { variant: ProductVariant }) {
  const isEditor = useCan(PERMISSIONS.CATALOG_PRICING_MANAGE);
  // While the branches load they count as none, which hides the section.
  const branches = useBranches({ isActive: true }, isEditor).data?.items ?? [];
  const { data: prices } = useBranchPrices(variant.productId, variant.id, isEditor);
  // Waiting for the prices matters: without them, each row would take its branch for one that has
  // no price of its own.
  if (!isEditor || !prices || branches.length < 2) return null;
  return (
    <FormSection icon={Store} title="Precio por sucursal">
      <View style={{ gap: space.xs }}>
        <Text variant="caption" tone="faint">
          {`Vacío = usa el precio general (${formatCLP(variant.price)}). Desactivá para no vender esta variante en una sucursal.`}
        </Text>
        <Text variant="caption" tone="faint">
          Aplica al POS de esa sucursal. Los pedidos online cobran el precio general, porque el
          cliente elige la sucursal después de ver los precios.
        </Text>
      </View>
      {branches.map((branch, position) => (
        <Fragment key={branch.id}>
          {position > 0 ? <RowSeparator inset={0} /> : null}
          <BranchPriceRow
            variant={variant}
            branch={branch}
            override={prices.findLast(({ locationId }) => locationId === branch.id)}
          />
        </Fragment>
      ))}
    </FormSection>
  );
}
