/*
 * Shows where one product's modifier group departs from its general rule, first by dining mode and
 * then by product variant. Three queries supply the rules and the variants, and the rows appear
 * once all three have data. Each row gets its existing rule, or undefined when it has none,
 * together with the general range. The list of groups is a fourth query that only fills the
 * choices of the variant rows.
 */
import { StyleSheet, View } from 'react-native';
import { useModeRules } from '@/domain/catalog/modifiers/modeRuleQueries';
import { useModifierGroups } from '@/domain/catalog/modifiers/modifierGroupQueries';
import { useVariantRules } from '@/domain/catalog/modifiers/variantRuleQueries';
import { useVariants } from '@/domain/catalog/products/variantQueries';
import { DINING_MODES } from '@/domain/orders/labels/diningModeLabels';
import { RowSeparator, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { ModeOverrideRow } from '../../overrides/ModeOverrideRow';
import type { GeneralRange } from '../../overrides/overrideNumbers';
import { VariantOverrideRow } from '../../overrides/VariantOverrideRow';

export type RuleExceptionsProps = {
  pmgId: string;
  productId: string;
  /**
   * This group is left out of the choices for a replacement group.
   */
  currentGroupId: string;
  general: GeneralRange;
};

/** Saving a row replaces its whole rule, so that none can be typed in before the rules are known. */
export function RuleExceptions({ pmgId, productId, currentGroupId, general }: RuleExceptionsProps) {
  const modeRules = useModeRules(pmgId);
  const variantRules = useVariantRules(pmgId);
  const variants = useVariants(productId);
  const groups = useModifierGroups();
  // The group list is absent on purpose from what decides loading and error: without it the rows
  // still work, with no other groups to choose. An error here means missing data, so a failed
  // refresh that leaves older data in place doesn't hide the rows. During the first load data is
  // missing too, and both flags are set.
  const lists = [modeRules, variantRules, variants];
  // Until the groups arrive this is an empty list, not undefined, so the mapping further down
  // needs no check.
  const otherGroups = (groups.data ?? []).filter(({ id }) => id !== currentGroupId);
  return (
    <StateView
      loading={lists.some(({ isLoading }) => isLoading)}
      skeletonRows={3}
      error={lists.some(({ data }) => !data)}
      errorLabel="No se pudieron cargar las excepciones."
      onRetry={() => {
        // One retry asks for all three lists again, also those that had loaded. The promises are
        // dropped because the outcome comes back through the queries' own state.
        for (const { refetch } of lists) void refetch();
      }}
    >
      <Text variant="caption" tone="muted">
        Solo configura lo que cambia. Un campo vacío conserva la regla general; «Usar regla general»
        elimina la excepción.
      </Text>
      <View style={styles.rows}>
        <Text variant="label" tone="faint">
          Según el modo de consumo
        </Text>
        {DINING_MODES.map((mode, index) => (
          <View key={mode} style={styles.rows}>
            {index > 0 ? <RowSeparator inset={0} /> : null}
            <ModeOverrideRow
              pmgId={pmgId}
              general={general}
              mode={mode}
              rule={modeRules.data?.findLast(({ diningMode }) => diningMode === mode)}
            />
          </View>
        ))}
      </View>
      {variants.data?.length ? (
        <View style={[styles.rows, styles.apart]}>
          <Text variant="label" tone="faint">
            Según la presentación (tamaño)
          </Text>
          {variants.data.map(({ id, name }, index) => (
            <View key={id} style={styles.rows}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <VariantOverrideRow
                pmgId={pmgId}
                general={general}
                variantId={id}
                variantName={name}
                rule={variantRules.data?.findLast(
                  ({ productVariantId }) => productVariantId === id,
                )}
                groupOverrideOptions={otherGroups.map((group) => ({
                  value: group.id,
                  label: group.name,
                }))}
              />
            </View>
          ))}
        </View>
      ) : null}
    </StateView>
  );
}

const styles = StyleSheet.create({
  rows: { gap: space.md },
  apart: { marginTop: space.lg },
});
