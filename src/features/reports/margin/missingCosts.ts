import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { MarginReport } from '@/domain/reports/types';
import { counted, NONE } from '../rows/reportTexts';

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
