import { StyleSheet } from 'react-native';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { Screen, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { CountEntry } from './components/CountEntry';
import { useOpeningCountsPage } from './useOpeningCountsPage';

export function OpeningCountsPage() {
  const { entries, amendableDate, ...list } = useOpeningCountsPage();
  return (
    <Screen
      header={
        <SubAppHeader
          title="Conteos y merma"
          description="Lo contado contra lo que el sistema creía"
        />
      }
      contentStyle={styles.content}
      keyboardFocusClearance={space.xl}
      onRefresh={list.refetch}
      refreshing={list.isRefreshing}
    >
      <StateView
        loading={list.isLoading}
        error={list.isError}
        onRetry={list.refetch}
        empty={entries.length === 0}
        emptyLabel="Todavía no hay conteos. Aparecen acá cuando se registra el conteo al abrir la primera caja del día."
      >
        <Text variant="caption" tone="muted">
          La diferencia es contado − esperado. En rojo faltó; en naranja sobró, que casi siempre
          significa que una venta no descontó lo que debía.
        </Text>
        {entries.map((entry) => (
          <CountEntry
            key={entry.id}
            entry={entry}
            canAmend={entry.businessDate === amendableDate}
          />
        ))}
      </StateView>
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.lg },
});
