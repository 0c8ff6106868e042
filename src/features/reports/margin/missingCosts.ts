import { counted } from '@/core/text/counted';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { MarginReport } from '@/domain/reports/useMarginReport';
import { NONE } from '../rows/reportTexts';

/** The margin is that of all sales only when the cost of all goods is known. */
export function missingCosts({ coverage }: Pick<MarginReport, 'coverage'>) {
  const { linesMissingCost, costCoveragePct } = coverage;
  if (!linesMissingCost) return null;
  const lines = counted(
    linesMissingCost,
    'línea vendida no tiene costo cargado',
    'líneas vendidas no tienen costo cargado',
  );
  return {
    title: `Margen parcial · ${withDecimalComma(costCoveragePct ?? NONE)}% de las ventas`,
    description: `${lines}. Cargá el costo de esos productos para que el margen sea exacto.`,
  };
}

type MarginRow = MarginReport['rows'][number];

export const lacksCosts = ({ revenueMissingCost = 0 }: MarginRow) => Number(revenueMissingCost) > 0;

/** Nothing of it has a margin. */
export const hasUnknownCost = (row: MarginRow) => lacksCosts(row) && Number(row.revenue) === 0;
