import { PlainPage } from '@/shell/pages/PlainPage';
import { StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { SellableGroup } from './components/SellableGroup';
import { useSellable } from './useSellable';

export function SellablePage() {
  const { agotados, porAgotarse, porPeso, ...list } = useSellable();
  return (
    <PlainPage
      title="¿Qué puedo vender?"
      description={list.summary}
      pulling={{ refreshing: list.isRefetching, onRefresh: list.refetch }}
    >
      <StateView
        loading={list.isLoading}
        error={list.isError}
        errorLabel="No se pudo calcular el stock disponible."
        onRetry={list.refetch}
        empty={agotados.length + porAgotarse.length + porPeso.length === 0}
        emptyLabel="Ningún producto tiene receta con control de stock todavía. Cuando cargues una, acá vas a ver cuántas unidades te alcanzan."
      >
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
    </PlainPage>
  );
}
