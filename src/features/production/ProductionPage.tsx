/*
 * Switches one page between the list of recipes and the run of the picked one. Picking, leaving
 * and finishing a run just change the state held here.
 */
import { useState } from 'react';
import { PlainPage } from '@/shell/pages/PlainPage';
import { ProductionRecipes } from './components/ProductionRecipes';
import { RecipeRun } from './components/RecipeRun';
import { RunResult } from './components/RunResult';
import type { ProductionRecipe, ProductionRun } from './types';

/** Turns some of the stock into other stock, batch by batch. */
export function ProductionPage() {
  const [picked, setPicked] = useState<ProductionRecipe | null>(null);
  // Kept as typed and above RecipeRun, so it outlives a change of recipe: type 3, leave, pick
  // another, and 3 is still there. A finished run puts it back to 1.
  const [batches, setBatches] = useState('1');
  const [lastRun, setLastRun] = useState<ProductionRun | null>(null);
  return (
    <PlainPage
      title="Producción"
      description={picked?.name ?? 'Ejecutá una receta'}
      scrollResetKey={picked?.id ?? ''}
    >
      {picked ? (
        <RecipeRun
          recipe={picked}
          batches={batches}
          onChangeBatches={setBatches}
          onDone={(run) => {
            setLastRun(run);
            setPicked(null);
            setBatches('1');
          }}
          onLeave={() => setPicked(null)}
        />
      ) : (
        <>
          {lastRun ? <RunResult run={lastRun} /> : null}
          <ProductionRecipes onPick={setPicked} />
        </>
      )}
    </PlainPage>
  );
}
