/*
 * Shows the recipe and stock controls for the variants of one product. The variants query feeds
 * RecordPage, which passes the loaded list to VariantStocks; that picks between an empty notice, a
 * single card and one folding card for each variant. The page can be opened for a given variant,
 * whose card then starts open.
 */
import Layers from 'lucide-react-native/icons/layers';
import Package from 'lucide-react-native/icons/package';
import { useProduct } from '@/domain/catalog/products/productQueries';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { useHideDock } from '@/shell/dock/useHideDock';
import { RecordPage } from '@/shell/pages/RecordPage';
import { Card, FormCollapsible, StateView, Text } from '@/ui';
import { VariantStockControl } from './VariantStockControl';

type ProductInventoryPageProps = { id: string; initialVariantId?: string };

/** What the sale of a product takes out of the stock, variant by variant. */
export function ProductInventoryPage({ id, initialVariantId }: ProductInventoryPageProps) {
  const { data: product } = useProduct(id);
  const query = useVariants(id);
  // A variant that was just added may not be listed yet, and its recipe would be written for another one.
  const isMissing = initialVariantId && !query.data?.some((one) => one.id === initialVariantId);
  // While the awaited variant is missing and a fetch is running, the page is told that there is no
  // data yet. Once the fetch ends the list is shown as it is, even if the variant is still not in
  // it.
  const data = isMissing && query.isFetching ? undefined : query.data;
  useHideDock();
  return (
    <RecordPage
      isForm
      title="Ingredientes y existencias"
      description={product?.name}
      create={false}
      query={{ ...query, data }}
      errorLabel="No se pudo cargar."
    >
      {(variants) => <VariantStocks variants={variants} openId={initialVariantId} />}
    </RecordPage>
  );
}

type VariantStocksProps = { variants: readonly ProductVariant[]; openId?: string };

/**
 * The first variant is the default only when no id was asked for. An id that is not in the list
 * leaves all cards closed.
 */
function VariantStocks({ variants, openId = variants[0]?.id }: VariantStocksProps) {
  // A lone variant is shown directly, without a fold or its name, since there is nothing to tell
  // it apart from.
  const [onlyVariant, ...others] = variants;
  if (!onlyVariant) {
    return (
      <StateView
        empty
        emptyLabel="Definí un precio primero para poder controlar el stock."
        emptyIcon={Package}
      />
    );
  }
  return (
    <>
      <Text variant="caption" tone="muted">
        Arma la receta con sus ingredientes. Después, si lo necesitas, configura el descuento
        automático del inventario.
      </Text>
      {others.length === 0 ? (
        <Card>
          <VariantStockControl variant={onlyVariant} />
        </Card>
      ) : (
        variants.map((variant) => (
          <Card key={variant.id}>
            <FormCollapsible icon={Layers} title={variant.name} defaultOpen={variant.id === openId}>
              <VariantStockControl variant={variant} />
            </FormCollapsible>
          </Card>
        ))
      )}
    </>
  );
}
