/*
 * Edits the credits that one variant has in a pool. The typed text is saved with the surrounding
 * sheet, to which the row hands its save through useSheetPart. The button is a second way to
 * delete a stored rule, and it acts at once without waiting for the sheet.
 */
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { useSheetPart } from '@/core/forms/sheetParts';
import { useSavedFields } from '@/core/forms/useSavedFields';
import { addToast } from '@/core/notices/addToast';
import { isWhole, NOT_IN_PARTS } from '@/core/text/quantity';
import {
  useDeletePoolVariantRule,
  useUpsertPoolVariantRule,
} from '@/domain/catalog/modifiers/creditPoolQueries';
import type { PoolVariantRule } from '@/domain/catalog/modifiers/types';
import { Button, QuantityField, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { typedCount } from '../typedCount';

type PoolVariantRowProps = {
  poolId: string;
  variantId: string;
  variantName: string;
  rule: PoolVariantRule | undefined;
};

export function PoolVariantRow({ poolId, variantId, variantName, rule }: PoolVariantRowProps) {
  // A variant without a rule starts with an empty field. ruleId isn't shown; it ties the saved
  // values to the rule they came from.
  const { fields, change, isChanged } = useSavedFields({
    ruleId: rule?.id ?? '',
    credits: String(rule?.credits ?? ''),
  });
  const saving = useUpsertPoolVariantRule(poolId);
  const deleting = useDeletePoolVariantRule(poolId);

  // What happens depends on the count: 3 writes a rule of 3, 0 deletes a stored rule, and 0
  // without a rule writes nothing and still answers true. False comes after a notice.
  async function save() {
    // Stands before typedCount so that "1.5" ends here with a notice and is never taken as a
    // count.
    if (!isWhole(fields.credits)) {
      addToast({ title: `${variantName}: ${NOT_IN_PARTS}`, color: 'danger' });
      return false;
    }
    const credits = typedCount(fields.credits);
    // The awaits belong inside the try: without them a failed write would miss the catch and the
    // row would answer true too early.
    try {
      if (credits > 0) await saving.mutateAsync({ productVariantId: variantId, credits });
      else if (rule) await deleting.mutateAsync(rule.id);
    } catch (error) {
      showErrorToast(error);
      return false;
    }
    return true;
  }
  useSheetPart({ isChanged, save });

  return (
    <View role="group" aria-label={variantName} style={styles.row}>
      <Text style={styles.name}>{variantName}</Text>
      <QuantityField
        aria-label={`Créditos de ${variantName}`}
        placeholder="—"
        unit="unidad"
        style={styles.credits}
        value={fields.credits}
        onChangeText={(credits) => change({ credits })}
      />
      {rule ? (
        <Button
          title="Quitar"
          variant="ghost"
          size="md"
          fullWidth={false}
          loading={deleting.isPending}
          disabled={saving.isPending}
          onPress={() => void deleting.mutateAsync(rule.id).catch(showErrorToast)}
        />
      ) : null}
    </View>
  );
}

/**
 * The name fills a line of its own, which wraps the field and the button onto the next.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: space.sm,
  },
  name: { width: '100%' },
  credits: { width: 72, textAlign: 'center' },
});
