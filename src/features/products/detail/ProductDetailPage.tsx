/*
 * Shows a product with everything that can be set up for it, in numbered sections that depend on
 * permissions and on the product itself. ProductDetailPage reads the product and leaves loading
 * and failure to RecordPage; ProductSections gets it once it is there and lays out the price, the
 * links to the configuration screens, the availability and a preview.
 */
import Store from 'lucide-react-native/icons/store';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useProduct } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { useHideDock } from '@/shell/dock/useHideDock';
import { RecordPage } from '@/shell/pages/RecordPage';
import { FormCollapsible, RowSeparator, Text } from '@/ui';
import { PosPreview } from '../preview/PosPreview';
import { ConfigSection } from './components/ConfigSection';
import { ProductAvailability } from './components/ProductAvailability';
import { ProductConditions } from './components/ProductConditions';
import { ProductDetailSurface } from './components/ProductDetailSurface';
import { ProductIdentityHero } from './components/ProductIdentityHero';
import { ProductPrice } from './components/ProductPrice';
import { IDENTITY_ENTRY, preparationEntries, RULES_ENTRY, saleEntries } from './configEntries';

export function ProductDetailPage({ id }: { id: string }) {
  useHideDock();
  const query = useProduct(id);
  // The description waits for the data, so nothing is promised about a product that hasn't been
  // read. The child is a function because it needs the loaded product.
  return (
    <RecordPage
      title="Producto"
      description={query.data && 'Todo lo que necesitas para venderlo'}
      create={false}
      query={query}
      errorLabel="No se pudo cargar el producto."
    >
      {(product) => <ProductSections product={product} />}
    </RecordPage>
  );
}

/**
 * A component of its own, so its hooks run with a product that is present.
 */
function ProductSections({ product }: { product: Product }) {
  const canEdit = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const canSeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  // Takes both permissions, so unlike the first two sections this one isn't tied to canEdit here:
  // it appears whenever an entry is left. Without any it is dropped, and the numbering goes on
  // with 4.
  const preparation = preparationEntries(product, { canEdit, canSeeStock });
  const { id } = product;
  // Publication is shown to everyone, with its link to the rules reserved for editors. The key on
  // ProductAvailability starts it afresh for another product, so that unsaved choices don't carry
  // over. The preview appears only if there is something to choose: variants or modifiers.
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
