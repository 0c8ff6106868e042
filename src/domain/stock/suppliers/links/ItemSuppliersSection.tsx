/*
 * Lists the supplier links of one inventory item behind a view permission, and lets those who may
 * manage them add or edit one. A single `sheet` state decides whether the form is open and for
 * which link: a row puts its link there, the button puts 'new', and closing puts null. The form's
 * `key` follows the link's id, so another link gets a fresh form.
 */
import Plus from 'lucide-react-native/icons/plus';
import Star from 'lucide-react-native/icons/star';
import Truck from 'lucide-react-native/icons/truck';
import { useState } from 'react';
import { View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { withUnit } from '@/core/text/quantity';
import { Button, FormSection, ListRow, StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { useProductSuppliers } from '../productSupplierQueries';
import { useAllSuppliers } from '../supplierQueries';
import type { ProductSupplierLink } from '../types';
import { ProductSupplierFormSheet } from './ProductSupplierFormSheet';

type ItemSuppliersSectionProps = { itemId: string; unit: string };

/** Who sells one inventory item to the business, and how. */
export function ItemSuppliersSection(props: ItemSuppliersSectionProps) {
  // The check sits outside `ItemSuppliers` because hooks can't be called conditionally: without
  // the permission the inner component isn't mounted and its queries don't start.
  return useCan(PERMISSIONS.SUPPLIER_VIEW) ? <ItemSuppliers {...props} /> : null;
}

function ItemSuppliers({ itemId, unit }: ItemSuppliersSectionProps) {
  // Without it the list is read-only: no add button, and rows without a press handler.
  const isEditor = useCan(PERMISSIONS.SUPPLIER_MANAGE);
  const links = useProductSuppliers({ inventoryItemId: itemId });
  const suppliers = useAllSuppliers().data?.items ?? [];
  const [sheet, setSheet] = useState<ProductSupplierLink | 'new' | null>(null);
  // Both 'new' and closed give undefined here, so the render below decides by `sheet` whether the
  // form shows.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  // `||` lets an empty name fall through as well as a null one. While the supplier list is still
  // loading, a link without a name shows the generic word.
  const nameOf = (link: ProductSupplierLink) =>
    link.supplierName || suppliers.find(({ id }) => id === link.supplierId)?.name || 'Proveedor';
  return (
    <FormSection icon={Truck} title="Proveedores">
      {isEditor ? (
        <Button
          title="Agregar proveedor"
          variant="secondary"
          leading={<Plus size={18} color={colors.text} />}
          onPress={() => setSheet('new')}
        />
      ) : null}
      <StateView
        loading={links.isLoading}
        skeletonRows={2}
        error={links.isLoadingError}
        onRetry={() => void links.refetch()}
        empty={links.data?.items.length === 0}
        emptyLabel="Sin proveedores vinculados."
        emptyIcon={Truck}
      >
        <View>
          {links.data?.items.map((link) => (
            <ListRow
              key={link.id}
              title={nameOf(link)}
              subtitle={`${link.purchaseUnit} ×${withUnit(link.packSize, unit)} · ${formatCLP(link.costPerPurchaseUnit)}`}
              trailing={link.isPreferred ? <PreferredMark /> : null}
              onPress={isEditor ? () => setSheet(link) : undefined}
            />
          ))}
        </View>
      </StateView>
      {sheet ? (
        <ProductSupplierFormSheet
          key={edited?.id ?? 'new'}
          itemId={itemId}
          unit={unit}
          link={edited}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </FormSection>
  );
}

const PreferredMark = () => (
  <View role="img" aria-label="Proveedor preferido">
    <Star size={18} color={colors.warning} fill={colors.warning} />
  </View>
);
