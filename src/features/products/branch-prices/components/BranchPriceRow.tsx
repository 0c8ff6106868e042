/*
 * Shows one branch's price and availability for a variant, with all state and saving in
 * useBranchPriceRow. Typing a price only changes the row's fields, while the switch is given
 * `save` directly. The general price stands as placeholder, so an empty field shows what then
 * applies, and the price can't be edited while the branch doesn't sell the variant.
 */
import { StyleSheet, View } from 'react-native';
import { formatAmount } from '@/core/money/money';
import type { Branch } from '@/domain/branches/types';
import type { ProductVariant, VariantBranchPrice } from '@/domain/catalog/products/types';
import { AutoSaveSwitchRow, FailureNote, MoneyTextField, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import { useBranchPriceRow } from '../useBranchPriceRow';

type BranchPriceRowProps = {
  variant: ProductVariant;
  branch: Pick<Branch, 'id' | 'name'>;
  /**
   * Missing when the branch has nothing of its own: the row then starts with an empty price and
   * available.
   */
  override?: VariantBranchPrice;
};

export function BranchPriceRow({ variant, branch, override }: BranchPriceRowProps) {
  const row = useBranchPriceRow(variant, branch.id, override);
  return (
    <View role="group" aria-label={branch.name} style={styles.row}>
      <Text style={styles.name}>{branch.name}</Text>
      <MoneyTextField
        label="Precio"
        placeholder={formatAmount(variant.price)}
        editable={row.isAvailable}
        value={row.price}
        onChangeText={(price) => row.change({ price })}
      />
      <AutoSaveSwitchRow
        label="Disponible"
        value={row.isAvailable}
        disabled={row.isPending}
        onValueChange={(isAvailable) => row.change({ isAvailable })}
        onSave={row.save}
      />
      <FailureNote failure={row.failure} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.md },
  name: { fontWeight: font.weight.medium },
});
