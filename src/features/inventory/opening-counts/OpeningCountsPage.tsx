/*
 * Shows the recorded opening counts, one card per entry, and decides which of them can be
 * corrected. The history supplies the list and the branch's status supplies the working day; both
 * go to the page as one query, with the history alone as its data. An entry can be corrected when
 * the user holds the adjust permission and its business date equals the one in the status.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import {
  useOpeningCountHistory,
  useOpeningCountStatus,
} from '@/domain/stock/opening-counts/openingCountQueries';
import { readTogether } from '@/shell/pages/pageQuery';
import { RecordPage } from '@/shell/pages/RecordPage';
import { SkeletonList, StateView, Text } from '@/ui';
import { CountEntry } from './components/CountEntry';

export function OpeningCountsPage() {
  const history = useOpeningCountHistory();
  // Without status data the date to compare with is undefined, which no dated entry equals, so no
  // card offers a correction yet.
  const status = useOpeningCountStatus(useCurrentBranchId());
  const mayAmend = useCan(PERMISSIONS.INVENTORY_ADJUST);
  return (
    <RecordPage
      isForm
      title="Conteos y merma"
      description="Lo contado contra lo que el sistema creía"
      query={{ ...readTogether(history, status), data: history.data }}
      skeleton={<SkeletonList />}
      errorLabel="No se pudo cargar."
    >
      {(entries) => (
        <StateView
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
              // The server corrects the count of the current working day only.
              canAmend={mayAmend && entry.businessDate === status.data?.businessDate}
            />
          ))}
        </StateView>
      )}
    </RecordPage>
  );
}
