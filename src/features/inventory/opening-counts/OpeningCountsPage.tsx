import { PlainPage } from '@/shell/pages/PlainPage';
import { StateView, Text } from '@/ui';
import { CountEntry } from './components/CountEntry';
import { useOpeningCountsPage } from './useOpeningCountsPage';

export function OpeningCountsPage() {
  const { entries, amendableDate, ...list } = useOpeningCountsPage();
  return (
    <PlainPage
      isForm
      title="Conteos y merma"
      description="Lo contado contra lo que el sistema creía"
      pulling={{ refreshing: list.isRefreshing, onRefresh: list.refetch }}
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
    </PlainPage>
  );
}
