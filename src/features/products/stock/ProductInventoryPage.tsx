import Layers from 'lucide-react-native/icons/layers';
import Package from 'lucide-react-native/icons/package';
import { useProduct } from '@/domain/catalog/products/productQueries';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { useHideDock } from '@/shell/dock/useHideDock';
import { NoHeaderActions } from '@/shell/header/NoHeaderActions';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Card, FormCollapsible, Screen, StateView, Text } from '@/ui';
import { editorPageStyle } from '../editorPageStyle';
import { VariantStockControl } from './VariantStockControl';

type ProductInventoryPageProps = { id: string; initialVariantId?: string };

/** What the sale of a product takes out of the stock, variant by variant. */
export function ProductInventoryPage({ id, initialVariantId }: ProductInventoryPageProps) {
  const { data: product } = useProduct(id);
  const { data: variants = [], isLoading, isLoadingError, refetch } = useVariants(id);
  const openId = initialVariantId ?? variants[0]?.id;
  const [onlyVariant, ...others] = variants;
  useHideDock();
  return (
    <Screen
      header={
        <SubAppHeader
          title="Ingredientes y existencias"
          description={product?.name}
          actions={<NoHeaderActions />}
        />
      }
      reserveDock={false}
      contentStyle={editorPageStyle}
    >
      <StateView
        loading={isLoading}
        error={isLoadingError}
        onRetry={() => void refetch()}
        empty={variants.length === 0}
        emptyLabel="Definí un precio primero para poder controlar el stock."
        emptyIcon={Package}
      >
        <Text variant="caption" tone="muted">
          Arma la receta con sus ingredientes. Después, si lo necesitas, configura el descuento
          automático del inventario.
        </Text>
        {onlyVariant && others.length === 0 ? (
          <Card>
            <VariantStockControl variant={onlyVariant} />
          </Card>
        ) : (
          variants.map((variant) => (
            <Card key={variant.id}>
              <FormCollapsible
                icon={Layers}
                title={variant.name}
                defaultOpen={variant.id === openId}
              >
                <VariantStockControl variant={variant} />
              </FormCollapsible>
            </Card>
          ))
        )}
      </StateView>
    </Screen>
  );
}
