import { formatCLP } from '@/core/money/money';
import { isMarginHealthy } from '@/domain/stock/recipes/margins';
import { MARGIN_EXPLAINER } from '@/domain/stock/recipes/recipeTexts';
import type { RecipeCostBreakdown } from '@/domain/stock/recipes/types';
import { StatGrid, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { CostTile } from './CostTile';
import { SuggestedPricePanel } from './SuggestedPricePanel';

export function CostSummary({ cost }: { cost: RecipeCostBreakdown }) {
  const { salePrice, totalCost, marginAmount, marginPercent } = cost;
  const color = isMarginHealthy(Number(marginAmount)) ? colors.success : colors.danger;
  return (
    <>
      <StatGrid>
        <CostTile label="Precio de venta" value={formatCLP(salePrice)} />
        <CostTile label="Costo total" value={formatCLP(totalCost)} />
        <CostTile label="Margen" value={formatCLP(marginAmount)} color={color} />
        <CostTile label="Margen %" value={`${Math.round(Number(marginPercent))}%`} color={color} />
      </StatGrid>
      <Text variant="caption" tone="muted">
        {MARGIN_EXPLAINER}
      </Text>
      <SuggestedPricePanel totalCost={Number(totalCost)} salePrice={Number(salePrice)} />
    </>
  );
}
