/*
 * Shows the revenue of a period, its best and least sold products and those without a sale. Each
 * list is cut to a fixed length for the screen, while the tiles and most hints are counted on the
 * full lists. All three keep the order in which the report delivers them, so the ranks depend on
 * that order.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import PackageX from 'lucide-react-native/icons/package-x';
import Trophy from 'lucide-react-native/icons/trophy';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import type { ProductPerformanceReport } from '@/domain/reports/useProductPerformance';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { AmountBars } from '../charts/AmountBars';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { percentText, pesosOrNone } from '../rows/reportTexts';

/**
 * Limits the bars but not the tile: with 15 products in `top`, the tile says 15 and the chart "Top
 * 10".
 */
const MOST_BARS = 10;
/**
 * The hint names both numbers, so 15 products in `bottom` read "8 de 15".
 */
const MOST_LEAST_SOLD = 8;
/**
 * With 45 such products, 20 rows appear under "45 en total", which tells people that the list goes
 * on.
 */
const MOST_NEVER_SOLD = 20;

export function TopContent({ report }: { report: ProductPerformanceReport }) {
  const { totalRevenue, top, bottom, neverSold } = report;
  // `slice` copies, so `top` keeps its full length for the tile, and a list shorter than the limit
  // passes whole.
  const best = top.slice(0, MOST_BARS);
  // Rank 1 is the first entry of `bottom`, not a continuation of the ranking by revenue above.
  // When `bottom` is empty, the group vanishes together with its "0 de 0".
  const least = bottom.slice(0, MOST_LEAST_SOLD);
  return (
    <>
      <StatGrid>
        <StatTile label="Ingreso" value={pesosOrNone(totalRevenue)} icon={Banknote} />
        <StatTile
          label="Productos top"
          value={String(top.length)}
          icon={Trophy}
          tone={colors.warning}
        />
        <StatTile
          label="Sin ventas"
          value={formatQuantity(neverSold.length)}
          icon={PackageX}
          tone={colors.textFaint}
        />
      </StatGrid>
      <AmountBars
        title="Más vendidos (por ingreso)"
        trailing={`Top ${best.length}`}
        data={best.map(({ productName, revenue }) => ({
          label: productName,
          value: Number(revenue),
        }))}
      />
      <ReportGroup
        title="Menos vendidos"
        hint={`${least.length} de ${bottom.length}`}
        inset={REPORT_ROW_INSET}
      >
        {least.map(({ productId, productName, quantity, mixPct, revenue }, index) => (
          <ReportRow
            key={productId}
            rank={index + 1}
            tone={colors.textFaint}
            title={productName}
            subtitle={`${formatQuantity(quantity)} u · mix ${percentText(mixPct)}`}
            value={formatCLP(revenue)}
          />
        ))}
      </ReportGroup>
      <ReportGroup
        title="Nunca vendidos"
        hint={`${formatQuantity(neverSold.length)} en total`}
        inset={REPORT_ROW_INSET}
      >
        {neverSold.slice(0, MOST_NEVER_SOLD).map(({ productId, productName }) => (
          <ReportRow
            key={productId}
            icon={PackageX}
            tone={colors.danger}
            title={productName}
            subtitle="Sin ventas en el período"
          />
        ))}
      </ReportGroup>
    </>
  );
}
