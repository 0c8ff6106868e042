/*
 * Connects the shared initial stock field to the state of a new product. Each edit goes to stock
 * first and then calls onChanged, so an earlier problem can be settled. Only a problem about stock
 * is shown at the field.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { Callout } from '@/ui';
import { InitialStockField } from '../../initial-stock/InitialStockField';
import type { Problem } from '../productProblems';
import type { useNewProductStock } from '../useNewProductStock';

type NewProductStockProps = {
  stock: ReturnType<typeof useNewProductStock>;
  problem: Problem | null;
  /** What was wrong may be right now. */
  onChanged: () => void;
};

export function NewProductStock({ stock, problem, onChanged }: NewProductStockProps) {
  // In DISTRIBUTED mode a note is added saying that the quantities of each branch are entered
  // after the product is created.
  const isPerBranch = useCurrentUserStore((state) => state.inventoryMode === 'DISTRIBUTED');
  return (
    <>
      <InitialStockField
        value={stock.choice}
        onChange={(choice) => {
          stock.setChoice(choice);
          onChanged();
        }}
        quantity={stock.quantity}
        setQuantity={(text) => {
          stock.setQuantity(text);
          onChanged();
        }}
        canUnits={stock.canUnits}
        canRecipe={stock.canRecipe}
        error={problem?.about === 'stock' ? problem.text : null}
      />
      {isPerBranch ? (
        <Callout
          title="Inventario por sucursal"
          description="Después de crear el producto podrás registrar las cantidades de cada sucursal desde Ajustes."
        />
      ) : null}
    </>
  );
}
