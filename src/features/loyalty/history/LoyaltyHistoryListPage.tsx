import History from 'lucide-react-native/icons/history';
import { useLoyaltyTransactions } from '@/domain/guests/loyalty/loyaltyQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { LIST_PAGE_LIMIT, listSummary } from '@/ui';
import { LoyaltyTxRow } from './components/LoyaltyTxRow';

/** The latest movements of all accounts. */
export function LoyaltyHistoryListPage() {
  const query = useLoyaltyTransactions({ limit: LIST_PAGE_LIMIT });
  const movements = query.data?.items ?? [];
  return (
    <ListPage
      title="Historial"
      summary={listSummary(movements.length, query.data?.meta.total, 'movimientos')}
      query={query}
      rows={movements}
      renderRow={(movement) => <LoyaltyTxRow movement={movement} />}
      errorLabel="No se pudieron cargar los movimientos."
      emptyLabel="Todavía no hay movimientos."
      emptyIcon={History}
    />
  );
}
