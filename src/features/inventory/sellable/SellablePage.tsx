/*
 * Shows which products can't be sold, are running out or are sold by weight, each kind in a group
 * of its own. The lists come ready from useSellable; the page adds a short description and, when
 * all three are empty, says why. The branch settings just decide whether to note that the tills
 * sell without stock.
 */
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { sellsWithoutStock } from '@/domain/branches/sellsWithoutStock';
import { pageState } from '@/shell/pages/pageQuery';
import { RecordPage } from '@/shell/pages/RecordPage';
import { SkeletonList, StateView, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { SellableGroup } from './components/SellableGroup';
import type { SellableLists } from './sellableProducts';
import { useSellable } from './useSellable';

export function SellablePage() {
  const query = useSellable();
  // Kept out of the page's query, so the lists don't wait for the settings. Until those arrive,
  // sellsWithoutStock is asked with undefined.
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  return (
    <RecordPage
      title="¿Qué puedo vender?"
      description={
        pageState(query) === 'loading' ? 'Calculando…' : query.data && summaryOf(query.data)
      }
      query={query}
      skeleton={<SkeletonList />}
      errorLabel="No se pudo calcular el stock disponible."
    >
      {({ agotados, porAgotarse, porPeso, hasRecipes }) => (
        <StateView
          empty={agotados.length + porAgotarse.length + porPeso.length === 0}
          emptyLabel={hasRecipes ? ENOUGH_OF_ALL : NO_RECIPES}
        >
          {agotados.length > 0 && sellsWithoutStock(settings) ? (
            <Text variant="caption" tone="muted">
              Las cajas venden igual lo que no tiene stock: así está configurada esta sucursal.
            </Text>
          ) : null}
          <SellableGroup
            title="No se puede vender"
            help="Falta el insumo. Tocá para reponerlo."
            tone={colors.danger}
            rows={agotados}
          />
          <SellableGroup
            title="Se está por acabar"
            help="Alcanza para pocas unidades más."
            tone={colors.warning}
            rows={porAgotarse}
          />
          <SellableGroup
            title="Se vende por peso"
            help="El techo depende de cuánto pese cada venta."
            tone={colors.textFaint}
            rows={porPeso}
          />
        </StateView>
      )}
    </RecordPage>
  );
}

/**
 * Three empty lists can have two causes, told apart by hasRecipes: here there was nothing to
 * calculate from.
 */
const NO_RECIPES =
  'Ningún producto tiene receta con control de stock todavía. Cuando cargues una, acá vas a ver cuántas unidades te alcanzan.';

/**
 * The 10 repeats the limit from which groupSellable leaves a product out of the lists, so a change
 * there has to reach this text too.
 */
const ENOUGH_OF_ALL = 'De cada producto con receta te alcanza para 10 unidades o más.';

/**
 * The more serious list wins: 2 products in agotados and 5 in porAgotarse give '2 sin stock'.
 * Products sold by weight play no part in it.
 */
function summaryOf({ agotados, porAgotarse }: SellableLists) {
  if (agotados.length > 0) return `${agotados.length} sin stock`;
  return porAgotarse.length > 0 ? `${porAgotarse.length} por agotarse` : 'Todo con stock';
}
