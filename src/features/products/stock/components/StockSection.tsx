/*
 * Shows what is stored about a variant's stock, the choice of mode, and the panel for that mode.
 * The stored text and the shown panel can differ: choosing a mode swaps the panel at once, while
 * the text follows the saved data. The section starts open if an item counts the variant's units,
 * and closed otherwise, even with a recipe.
 */
import Boxes from 'lucide-react-native/icons/boxes';
import { FormCollapsible, Text } from '@/ui';
import { storedState } from '../stockMode';
import type { VariantStockState } from '../useVariantStock';
import { PausePanel } from './PausePanel';
import { RecipePanel } from './RecipePanel';
import { ResalePanel } from './ResalePanel';
import { StockModePicker } from './StockModePicker';

/**
 * Indexed by stock.mode, so it needs a panel for each StockMode.
 */
const PANELS = { none: PausePanel, resale: ResalePanel, recipe: RecipePanel };

export function StockSection({ stock }: { stock: VariantStockState }) {
  const Panel = PANELS[stock.mode];
  return (
    <FormCollapsible
      icon={Boxes}
      title="Existencias y descuento al vender"
      defaultOpen={stock.backing !== null}
    >
      <Text variant="caption" tone="muted" aria-live="polite">
        {storedState(stock)}
      </Text>
      <StockModePicker
        value={stock.mode}
        disabled={stock.isBusy || !(stock.mayManage || stock.mayEditProduct)}
        onChange={stock.choose}
      />
      <Panel stock={stock} />
    </FormCollapsible>
  );
}
