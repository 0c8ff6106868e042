/*
 * Draws the common look of a counted thing: monogram, name, quantity, detail, badge and bar.
 * `stockHealth` judges the quantity against the reorder point, and its level picks the one tone
 * that the parts share.
 */
import { StyleSheet, View } from 'react-native';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { Badge, ProductMonogram, Text, tabularNums } from '@/ui';
import { colors, font, SWITCHED_OFF, space } from '@/ui/tokens';
import { StockBar } from './StockBar';
import { STOCK_TONE, stockHealth } from './stockHealth';

type StockRowFaceProps = {
  name: string;
  /** Below the name. */
  detail: string;
  quantityOnHand: string;
  reorderPoint: string | null;
  /**
   * Without it the quantity stands alone.
   */
  unit?: string;
  isActive?: boolean;
};

/** Where the texts of a row begin, for the lines between rows. */
export const STOCK_ROW_INSET = 64;

/** Something that is counted, with what there is of it. */
export function StockRowFace({
  name,
  detail,
  quantityOnHand,
  reorderPoint,
  unit,
  isActive = true,
}: StockRowFaceProps) {
  const { level, badgeLabel, barRatio } = stockHealth({ quantityOnHand, reorderPoint });
  // The bar takes this tone at each level, the quantity only when the level is not `ok`.
  const tone = STOCK_TONE[level];
  // A stock badge goes before `Inactivo`, as there is room for one. A switched-off item with a
  // stock badge is then told by its dimmed row alone.
  const badge = badgeLabel ?? (isActive ? null : 'Inactivo');
  return (
    <View style={[styles.row, !isActive && SWITCHED_OFF]}>
      <ProductMonogram name={name} size={52} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={[styles.stock, tabularNums, level !== 'ok' && { color: tone }]}>
            {unit ? withUnit(quantityOnHand, unit) : formatQuantity(quantityOnHand)}
          </Text>
        </View>
        <View style={styles.line}>
          <Text variant="caption" tone="muted" numberOfLines={1} style={styles.detail}>
            {detail}
          </Text>
          {badge ? <Badge label={badge} color={badgeLabel ? tone : colors.textMuted} /> : null}
        </View>
        <StockBar ratio={barRatio} color={tone} />
      </View>
    </View>
  );
}

/**
 * `minWidth: 0` lets the texts shrink beside the monogram, and the quantity takes at most half of
 * its line, which leaves room for the name.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: space.md },
  texts: { flex: 1, minWidth: 0, gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flex: 1, fontWeight: font.weight.bold },
  detail: { flex: 1 },
  stock: { maxWidth: '50%', textAlign: 'right', fontWeight: font.weight.medium },
});
