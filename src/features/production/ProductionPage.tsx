import { useState } from 'react';
import { PickedContextBar } from '@/domain/stock/inventory/picker/PickedContextBar';
import { PlainPage } from '@/shell/pages/PlainPage';
import { ProductionRecipes } from './components/ProductionRecipes';
import { RunFields } from './components/RunFields';
import { RunResult } from './components/RunResult';
import { ingredientCount } from './ingredientCount';
import type { ProductionRecipe, ProductionRun } from './types';

/** Turns some of the stock into other stock, batch by batch. */
export function ProductionPage() {
  const [picked, setPicked] = useState<ProductionRecipe | null>(null);
  const [batches, setBatches] = useState('1');
  const [lastRun, setLastRun] = useState<ProductionRun | null>(null);
  return (
    <PlainPage
      title="Producción"
      description={picked?.name ?? 'Ejecutá una receta'}
      scrollResetKey={picked?.id ?? ''}
    >
      {picked ? (
        <>
          <PickedContextBar
            name={picked.name}
            detail={`${ingredientCount(picked)} en la receta`}
            onChange={() => setPicked(null)}
          />
          <RunFields
            recipeId={picked.id}
            batches={batches}
            onChangeBatches={setBatches}
            onDone={(run) => {
              setLastRun(run);
              setPicked(null);
              setBatches('1');
            }}
          />
        </>
      ) : (
        <>
          {lastRun ? <RunResult run={lastRun} /> : null}
          <ProductionRecipes onPick={setPicked} />
        </>
      )}
    </PlainPage>
  );
}
