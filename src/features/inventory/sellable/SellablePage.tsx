import { StyleSheet } from 'react-native';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Screen, StateView } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { SellableGroup } from './components/SellableGroup';
import { useSellable } from './useSellable';

export function SellablePage() {
  const { agotados, porAgotarse, porPeso, ...list } = useSellable();
  return (
    <Screen
      header={<SubAppHeader title="¿Qué puedo vender?" description={list.summary} />}
      contentStyle={styles.content}
      onRefresh={list.refetch}
      refreshing={list.isRefetching}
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
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.xl },
});
