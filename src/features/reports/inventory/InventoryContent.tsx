/*
 * Draws the body of the inventory report from one loaded report: tiles for the valuation, then the
 * items low on stock, then the movements by type. It keeps no state and loads nothing, since the
 * report comes in as a prop from InventoryReportPage. Amounts, counts and quantities become text
 * only here, through the shared formatters. The rows of both lists stay in the order the report
 * gives them.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import CircleDollarSign from 'lucide-react-native/icons/circle-dollar-sign';
import CircleOff from 'lucide-react-native/icons/circle-off';
import PackageMinus from 'lucide-react-native/icons/package-minus';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { counted } from '@/core/text/counted';
import { formatQuantity } from '@/core/text/quantity';
import type { InventoryReport } from '@/domain/reports/useInventoryReport';
import { movementTypeLabel } from '@/domain/stock/inventory/movementTypeLabel';
import { StatGrid, StatTile } from '@/ui';
import { colors } from '@/ui/tokens';
import { ConcernTile } from '../rows/ConcernTile';
import { REPORT_ROW_INSET, ReportGroup } from '../rows/ReportGroup';
import { ReportRow } from '../rows/ReportRow';
import { countOrNone, pesosOrNone } from '../rows/reportTexts';

export function InventoryContent({ report }: { report: InventoryReport }) {
  // The tile and the hint for low stock read lowStockCount, while the rows come from lowStock, so
  // the number shown is not the length of the list. A row without a reorderPoint gets no subtitle.
  // When movementsAvailable is false, the last group is drawn without rows, whatever movements
  // holds.
  const { valuation, lowStockCount, lowStock, movementsAvailable, movements } = report;
  return (
    <>
      <StatGrid>
        <StatTile label="Valor inventario" value={pesosOrNone(valuation.totalValue)} icon={Boxes} />
        <StatTile
          label="Valorizados"
          value={countOrNone(valuation.itemsValued)}
          icon={CircleDollarSign}
          tone="#2DD4BF"
        />
        <ConcernTile
          label="Sin costo"
          count={valuation.itemsMissingCost}
          icon={CircleOff}
          tone={colors.warning}
        />
        <ConcernTile
          label="Bajo mínimo"
          count={lowStockCount}
          icon={TriangleAlert}
          tone={colors.danger}
        />
      </StatGrid>
      <ReportGroup
        title="Bajo stock"
        hint={`${countOrNone(lowStockCount)} ítems`}
        inset={REPORT_ROW_INSET}
      >
        {lowStock.map(({ inventoryItemId, name, quantityOnHand, reorderPoint }) => (
          <ReportRow
            key={inventoryItemId}
            icon={TriangleAlert}
            tone={colors.warning}
            title={name}
            subtitle={reorderPoint ? `Reponer bajo ${formatQuantity(reorderPoint)}` : undefined}
            value={formatQuantity(quantityOnHand)}
            badge={LOW_BADGE}
          />
        ))}
      </ReportGroup>
      <ReportGroup title="Movimientos por tipo" inset={REPORT_ROW_INSET}>
        {movementsAvailable
          ? movements.map(({ type, count, totalDelta }) => {
              // Zero counts as stock that came in: a totalDelta of 0 gets the plus icon and the
              // success colour, -3 the minus icon and the danger colour.
              const cameIn = Number(totalDelta) >= 0;
              const color = cameIn ? colors.success : colors.danger;
              return (
                <ReportRow
                  key={type}
                  icon={cameIn ? PackagePlus : PackageMinus}
                  tone={color}
                  title={movementTypeLabel(type)}
                  subtitle={counted(count, 'movimiento', 'movimientos')}
                  value={formatQuantity(totalDelta)}
                  valueColor={color}
                />
              );
            })
          : null}
      </ReportGroup>
    </>
  );
}

/**
 * Kept outside the component so that the rows share one object. It may stand below its use because
 * the component reads it only on render, after the module has run.
 */
const LOW_BADGE = { label: 'Bajo', color: colors.warning };
