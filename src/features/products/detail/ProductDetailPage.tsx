import Store from 'lucide-react-native/icons/store';
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { Product } from '@/domain/catalog/products/types';
import { useHideDock } from '@/shell/dock/useHideDock';
import { NoHeaderActions } from '@/shell/header/NoHeaderActions';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { DetailSkeleton, FormCollapsible, RowSeparator, Screen, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { PosPreview } from '../preview/PosPreview';
import { ConfigSection } from './components/ConfigSection';
import { ProductAvailability } from './components/ProductAvailability';
import { ProductConditions } from './components/ProductConditions';
import { ProductDetailSurface } from './components/ProductDetailSurface';
import { ProductIdentityHero } from './components/ProductIdentityHero';
import { ProductPrice } from './components/ProductPrice';
import { IDENTITY_ENTRY, preparationEntries, RULES_ENTRY, saleEntries } from './configEntries';
import { useProductDetail } from './useProductDetail';

export function ProductDetailPage({ id }: { id: string }) {
  useHideDock();
  const { product, isLoading, isError, isRefreshing, refetch } = useProductDetail(id);
  return (
    <Screen
      header={
        <SubAppHeader
          title="Producto"
          description={product && 'Todo lo que necesitas para venderlo'}
          actions={<NoHeaderActions />}
        />
      }
      contentStyle={styles.content}
      onRefresh={product && refetch}
      refreshing={isRefreshing}
    >
      {product ? <ProductSections product={product} /> : null}
      {isLoading ? <DetailSkeleton /> : null}
      {isError ? (
        <StateView error errorLabel="No se pudo cargar el producto." onRetry={refetch} />
      ) : null}
    </Screen>
  );
}

function ProductSections({ product }: { product: Product }) {
  const canEdit = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const canSeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  const preparation = preparationEntries(product, { canEdit, canSeeStock });
  const { id } = product;
  return (
    <>
      <ProductDetailSurface accent>
        <ProductIdentityHero product={product} canEdit={canEdit} />
        <RowSeparator inset={0} />
        <ProductPrice product={product} />
      </ProductDetailSurface>
      {canEdit ? (
        <>
          <ConfigSection
            productId={id}
            title="1 · Identidad del producto"
            entries={[IDENTITY_ENTRY]}
          />
          <ConfigSection productId={id} title="2 · Cómo se vende" entries={saleEntries(product)} />
        </>
      ) : null}
      {preparation.length > 0 ? (
        <ConfigSection
          productId={id}
          title="3 · Preparación y personalización"
          caption="La receta define lo que lleva. Los extras definen lo que el cliente puede cambiar."
          entries={preparation}
        />
      ) : null}
      <ConfigSection productId={id} title="4 · Publicación" entries={canEdit ? [RULES_ENTRY] : []}>
        <ProductAvailability key={id} product={product} canEdit={canEdit} />
      </ConfigSection>
      <ProductConditions product={product} />
      {product.productType === 'VARIANTED' || product.hasModifiers ? (
        <ProductDetailSurface>
          <FormCollapsible icon={Store} title="Probar cómo se vende">
            <Text variant="caption" tone="muted">
              Vista previa: probá las opciones sin modificar el producto ni crear una venta.
            </Text>
            <PosPreview product={product} />
          </FormCollapsible>
        </ProductDetailSurface>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.xl },
});
