/*
 * Shows up to three best-selling products of a single day, ranked, with quantity, share of the
 * total and revenue. The report query drives what appears: placeholders while it is pending,
 * nothing after an error or for an empty list, otherwise one row per product. The rank is the
 * position in the answer, since nothing is sorted here.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { ProductSales } from '@/domain/reports/useProductPerformance';
import { useProductPerformance } from '@/domain/reports/useProductPerformance';
import { useReadAtReturn } from '@/shell/pages/pageQuery';
import { RowSeparator, Skeleton, Text, tabularNums } from '@/ui';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import { HomeCard } from './HomeCard';

type TopProductsCardProps = {
  /** "YYYY-MM-DD" */
  date: string;
  onPress?: () => void;
};

/** What sells most on one day. Without an answer the home does without it. */
export function TopProductsCard({ date, onPress }: TopProductsCardProps) {
  // The same day at both ends makes a range of one day.
  const report = useProductPerformance({ dateFrom: date, dateTo: date, limit: 3 });
  // Stands before the early returns, because hooks must run in the same order on each render.
  useReadAtReturn(report);
  if (report.isPending) {
    return (
      <HomeCard>
        <Skeleton width={110} />
        <Skeleton />
        <Skeleton width="66%" />
      </HomeCard>
    );
  }
  // Pending is ruled out above and an error here, so data is there to be read. A failed report
  // ends up like a day without sales: no card.
  const top = report.isError ? [] : report.data.top;
  if (top.length === 0) return null;
  return (
    <HomeCard
      title="Top del día"
      label="Productos más vendidos de hoy. Ver reporte"
      onPress={onPress}
    >
      <View>
        {top.map((product, index) => (
          <View key={product.productId}>
            {index > 0 ? <RowSeparator inset={0} /> : null}
            <RankedProduct product={product} rank={index + 1} />
          </View>
        ))}
      </View>
    </HomeCard>
  );
}

/**
 * The numeral ignores the system's font scaling, or large text would outgrow its 28-point circle.
 */
function RankedProduct({ product, rank }: { product: ProductSales; rank: number }) {
  return (
    <View style={styles.row}>
      <View style={styles.rank}>
        <Text variant="caption" tone="accent" maxFontSizeMultiplier={1} style={styles.strong}>
          {String(rank)}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1}>{product.productName}</Text>
        <Text variant="caption" tone="faint" numberOfLines={1}>
          {`${formatQuantity(product.quantity)} vend. · ${withDecimalComma(product.mixPct)}% del total`}
        </Text>
      </View>
      <Text style={[styles.strong, tabularNums]}>{formatCLP(product.revenue)}</Text>
    </View>
  );
}

/**
 * The radius of 14 is half of 28, which makes a circle. With minWidth 0 a long name is cut short
 * instead of pushing the revenue out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  rank: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: withAlpha(colors.accent, 0.16),
  },
  texts: { flex: 1, minWidth: 0 },
  strong: { fontWeight: font.weight.bold },
});
