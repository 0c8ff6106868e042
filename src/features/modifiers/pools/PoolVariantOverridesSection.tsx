/*
 * Gives each variant of a product a row for its credits in one pool. Two queries are joined by
 * variant id, so a variant without a rule still gets its row, with an empty field.
 */
import Ruler from 'lucide-react-native/icons/ruler';
import { View } from 'react-native';
import { usePoolVariantRules } from '@/domain/catalog/modifiers/creditPoolQueries';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { FormCollapsible, RowSeparator, StateView, Text } from '@/ui';
import { PoolVariantRow } from './PoolVariantRow';

type PoolVariantOverridesProps = { productId: string; poolId: string };

/**
 * The queries sit in the inner component, so they start when the collapsible renders its content
 * and not with the section.
 */
export const PoolVariantOverridesSection = (pool: PoolVariantOverridesProps) => (
  <FormCollapsible icon={Ruler} title="Créditos por variante (opcional)">
    <PoolVariantRows {...pool} />
  </FormCollapsible>
);

function PoolVariantRows({ productId, poolId }: PoolVariantOverridesProps) {
  const variants = useVariants(productId);
  const rules = usePoolVariantRules(poolId);
  // True only for a list that has loaded and is empty; while data is undefined the StateView below
  // takes over.
  if (variants.data?.length === 0) {
    return (
      <Text variant="caption" tone="muted">
        Este producto no tiene variantes.
      </Text>
    );
  }
  // The rows wait for both queries, since without the rules each variant would look as if it had
  // none.
  return (
    <StateView
      loading={variants.isLoading || rules.isLoading}
      skeletonRows={2}
      error={!variants.data || !rules.data}
      errorLabel="No se pudieron cargar los créditos por variante."
      onRetry={() => {
        // Both are read again, whichever of them failed.
        void variants.refetch();
        void rules.refetch();
      }}
    >
      {variants.data?.map(({ id, name }, index) => (
        <View key={id}>
          {index > 0 ? <RowSeparator inset={0} /> : null}
          <PoolVariantRow
            poolId={poolId}
            variantId={id}
            variantName={name}
            rule={rules.data?.find(({ productVariantId }) => productVariantId === id)}
          />
        </View>
      ))}
    </StateView>
  );
}
