/*
 * Lists the variants of a product and opens the sheets for adding, editing and ordering them. A
 * single state says which sheet is open, so two can never show at once; a row or button sets it
 * and closing sets it back to null. Permissions decide which actions are handed on, and a missing
 * handler stands for an action that is not allowed. The recipe action leaves the page for the
 * product's inventory screen.
 */
import { router } from 'expo-router';
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import Layers from 'lucide-react-native/icons/layers';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import { ReorderSheet } from '@/domain/catalog/forms/ReorderSheet';
import { useProduct } from '@/domain/catalog/products/productQueries';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { useReorderVariants, useVariants } from '@/domain/catalog/products/variantQueries';
import { useHideDock } from '@/shell/dock/useHideDock';
import { ListPage } from '@/shell/pages/ListPage';
import { HeaderAction } from '@/ui';
import { VariantConfigCard } from './components/VariantConfigCard';
import { VariantSheet } from './VariantSheet';

/** A variant for editing it. */
type OpenSheet = ProductVariant | 'add' | 'reorder' | null;

/** The sizes, or other forms, in which one product is sold. */
export function ProductVariantsPage({ id }: { id: string }) {
  // Needed for the description alone, so the list does not wait for it.
  const { data: product } = useProduct(id);
  const query = useVariants(id);
  // Empty until the variants are read, which also keeps the ordering button away: it takes at
  // least two.
  const variants = query.data ?? [];
  const reorder = useReorderVariants(id);
  // Separate from the right to see stock: a user with just one of them gets either the edit or the
  // recipe action on a card.
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const maySeeStock = useCan(PERMISSIONS.INVENTORY_VIEW);
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // typeof null is 'object' as well, so a closed sheet gets this far and is turned into undefined.
  // 'add' and 'reorder' are strings and give undefined directly.
  const edited = typeof sheet === 'object' ? (sheet ?? undefined) : undefined;
  const close = () => setSheet(null);
  useHideDock();
  return (
    <ListPage
      title="Presentaciones y precios"
      description={product?.name}
      actions={
        isEditor && variants.length > 1 ? (
          <HeaderAction
            icon={ArrowUpDown}
            label="Ordenar variantes"
            onPress={() => setSheet('reorder')}
          />
        ) : null
      }
      create={
        isEditor && {
          label: 'Agregar variante',
          emptyLabel: 'Agregar variante',
          // 'add' leaves edited undefined, so VariantSheet mounts with the key 'add' and no
          // variant. An edited one uses its id as the key, so a different variant gets a fresh
          // form.
          onPress: () => setSheet('add'),
        }
      }
      intro={
        <CatalogSetupIntro
          icon={Layers}
          title="Un producto, distintas presentaciones"
          description="Ej. Chico, mediano y grande. Agregá una variante por cada presentación y configurá su precio, códigos y stock."
        />
      }
      query={query}
      rows={variants}
      separator="gap"
      renderRow={(variant) => (
        <VariantConfigCard
          variant={variant}
          onEdit={isEditor ? () => setSheet(variant) : undefined}
          onRecipe={maySeeStock ? () => openStock(variant) : undefined}
        />
      )}
      errorLabel="No se pudo cargar."
      emptyLabel="Este producto todavía no tiene variantes."
      emptyIcon={Layers}
    >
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
    </ListPage>
  );
}

/** A second quick tap finds the screen open already. */
const openStock = ({ id: variantId, productId }: ProductVariant) =>
  router.navigate({ pathname: '/catalog/[id]/inventory', params: { id: productId, variantId } });
