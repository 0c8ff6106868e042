/*
 * Sums up the costs of a recipe in four tiles and passes the same figures on to the suggested
 * price. marginShown turns the breakdown into texts and one colour, which both margin tiles share.
 */
import { formatCLP } from '@/core/money/money';
import { marginShown } from '@/domain/stock/recipes/marginShown';
import { MARGIN_EXPLAINER } from '@/domain/stock/recipes/recipeTexts';
import type { RecipeCostBreakdown } from '@/domain/stock/recipes/types';
import { StatGrid, Text } from '@/ui';
import { CostTile } from './CostTile';
import { SuggestedPricePanel } from './SuggestedPricePanel';

export function CostSummary({ cost }: { cost: RecipeCostBreakdown }) {
  const { salePrice, totalCost } = cost;
  // withoutCost goes on to the panel, which names those ingredients instead of suggesting a price.
  // The panel compares and subtracts, so it gets both amounts through Number.
  const { amount, percent, color, withoutCost } = marginShown(cost);
  return (
    <>
      <StatGrid>
        <CostTile label="Precio de venta" value={formatCLP(salePrice)} />
        <CostTile label="Costo total" value={formatCLP(totalCost)} />
        <CostTile label="Margen" value={amount} color={color} />
        <CostTile label="Margen %" value={percent} color={color} />
      </StatGrid>
      <Text variant="caption" tone="muted">
        {MARGIN_EXPLAINER}
      </Text>
      <SuggestedPricePanel
        totalCost={Number(totalCost)}
        salePrice={Number(salePrice)}
        withoutCost={withoutCost}
      />
    </>
  );
}
