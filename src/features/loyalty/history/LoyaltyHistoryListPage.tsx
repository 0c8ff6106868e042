/*
 * Lists loyalty movements, one row each, under a summary of how many there are. The page passes
 * its query on along with the rows, so that the list can tell loading, failure and emptiness
 * apart. The way to the accounts is offered to those who may manage loyalty.
 */
import { useRouter } from 'expo-router';
import History from 'lucide-react-native/icons/history';
import Users from 'lucide-react-native/icons/users';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useLoyaltyTransactions } from '@/domain/guests/loyalty/loyaltyQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { HeaderAction, listSummary } from '@/ui';
import { LoyaltyTxRow } from './components/LoyaltyTxRow';

/** The latest movements of all accounts, which don't say whose they are. */
export function LoyaltyHistoryListPage() {
  const router = useRouter();
  // Whoever knows a guest's account can spend its points.
  const seesAccounts = useCan(PERMISSIONS.LOYALTY_MANAGE);
  const query = useLoyaltyTransactions();
  // Empty until the first answer. The summary gets the number of rows read and, apart from it, the
  // total that the service tells.
  const movements = query.data?.items ?? [];
  return (
    <ListPage
      title="Historial"
      summary={listSummary(movements.length, query.data?.meta.total, 'movimientos')}
      actions={
        seesAccounts ? (
          <HeaderAction
            icon={Users}
            label="Puntos por cliente"
            onPress={() => router.push('/loyalty')}
          />
        ) : null
      }
      query={query}
      rows={movements}
      separator="discLine"
      renderRow={(movement) => <LoyaltyTxRow movement={movement} />}
      errorLabel="No se pudieron cargar los movimientos."
      emptyLabel="Todavía no hay movimientos."
      emptyIcon={History}
    />
  );
}
