/*
 * Lists the loyalty accounts that the query has loaded, one row each, with the server's total for
 * the summary.
 */
import Users from 'lucide-react-native/icons/users';
import { useLoyaltyAccounts } from '@/domain/guests/loyalty/loyaltyQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { listSummary } from '@/ui';
import { LoyaltyAccountRow } from './components/LoyaltyAccountRow';

export function LoyaltyAccountsListPage() {
  const query = useLoyaltyAccounts();
  // No answer yet and no accounts both give an empty array; the query passed alongside tells them
  // apart.
  const accounts = query.data?.items ?? [];
  return (
    <ListPage
      title="Fidelización"
      summary={listSummary(accounts.length, query.data?.meta.total, 'cuentas')}
      query={query}
      rows={accounts}
      renderRow={(account) => <LoyaltyAccountRow {...account} />}
      errorLabel="No se pudieron cargar las cuentas de fidelización."
      emptyLabel="Todavía no hay cuentas activas."
      emptyIcon={Users}
    />
  );
}
