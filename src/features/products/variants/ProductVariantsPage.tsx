import { router } from 'expo-router';
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import Layers from 'lucide-react-native/icons/layers';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import { ReorderSheet } from '@/domain/catalog/forms/ReorderSheet';
import { useProduct } from '@/domain/catalog/products/productQueries';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useReorderVariants, useVariants } from '@/domain/catalog/products/variantQueries';
import { useHideDock } from '@/shell/dock/useHideDock';
import { NoHeaderActions } from '@/shell/header/NoHeaderActions';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Button, HeaderAction, Screen, StateView } from '@/ui';
import { editorPageStyle } from '../editorPageStyle';
import { VariantConfigCard } from './components/VariantConfigCard';
import { VariantSheet } from './VariantSheet';

/** A variant for editing it. */
type OpenSheet = ProductVariant | 'add' | 'reorder' | null;

/** The sizes, or other forms, in which one product is sold. */
export function ProductVariantsPage({ id }: { id: string }) {
  const { data: product } = useProduct(id);
  const { data: variants = [], isLoading, isLoadingError, refetch } = useVariants(id);
  const reorder = useReorderVariants(id);
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const maySeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  const [sheet, setSheet] = useState<OpenSheet>(null);
  const edited = typeof sheet === 'object' ? (sheet ?? undefined) : undefined;
  const close = () => setSheet(null);
  const add = () => setSheet('add');
  useHideDock();
  return (
    <Screen
      header={
        <SubAppHeader
          title="Presentaciones y precios"
          description={product?.name}
          actions={
            isEditor ? (
              <>
                {variants.length > 1 ? (
                  <HeaderAction
                    icon={ArrowUpDown}
                    label="Ordenar variantes"
                    onPress={() => setSheet('reorder')}
                  />
                ) : null}
                <HeaderAction icon={Plus} label="Agregar variante" primary onPress={add} />
              </>
            ) : (
              <NoHeaderActions />
            )
          }
        />
      }
      reserveDock={false}
      contentStyle={editorPageStyle}
    >
      <CatalogSetupIntro
        icon={Layers}
        title="Un producto, distintas presentaciones"
        description="Ej. Chico, mediano y grande. Agregá una variante por cada presentación y configurá su precio, códigos y stock."
      />
      <StateView
        loading={isLoading}
        skeletonRows={3}
        error={isLoadingError}
        onRetry={() => void refetch()}
        empty={variants.length === 0}
        emptyLabel="Este producto todavía no tiene variantes."
        emptyIcon={Layers}
        emptyAction={
          isEditor ? <Button title="Agregar variante" fullWidth={false} onPress={add} /> : null
        }
      >
        {variants.map((variant) => (
          <VariantConfigCard
            key={variant.id}
            variant={variant}
            onEdit={isEditor ? () => setSheet(variant) : undefined}
            onRecipe={maySeeStock ? () => openStock(variant) : undefined}
          />
        ))}
      </StateView>
      {edited || sheet === 'add' ? (
        <VariantSheet key={edited?.id ?? 'add'} productId={id} variant={edited} onClose={close} />
      ) : null}
      {sheet === 'reorder' ? (
        <ReorderSheet
          title="Ordenar variantes"
          hint="Este es el orden en que se ofrecen al elegir el producto en el terminal."
          items={variants}
          labelOf={({ name }) => name}
          onSave={reorder.mutateAsync}
          onClose={close}
        />
      ) : null}
    </Screen>
  );
}

/** A second quick tap finds the screen open already. */
const openStock = ({ id: variantId, productId }: ProductVariant) =>
  router.navigate({ pathname: '/catalog/[id]/inventory', params: { id: productId, variantId } });
