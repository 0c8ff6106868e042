/*
 * Shows the searchable list of the team's people. useUsersPageState supplies the query, the rows
 * and the search text, ListPage lays them out, and pressing a row opens /team/[id] with that
 * user's id.
 */
import { router } from 'expo-router';
import Users from 'lucide-react-native/icons/users';
import { ListPage } from '@/shell/pages/ListPage';
import { UserRow } from './components/UserRow';
import { useUsersPageState } from './useUsersPageState';

export function UsersListPage() {
  // The hook owns the search text: ListPage gets it as the field's value and hands each change
  // back through setSearch.
  const { query, people, summary, search, setSearch } = useUsersPageState();
  return (
    <ListPage
      title="Equipo"
      summary={summary}
      create={false}
      search={{
        label: 'Buscar por nombre o email',
        text: search,
        onChange: setSearch,
        emptyLabel: 'Ninguna persona coincide con esa búsqueda.',
      }}
      query={query}
      rows={people}
      separator="personLine"
      renderRow={(user) => (
        <UserRow
          user={user}
          onPress={() => router.navigate({ pathname: '/team/[id]', params: { id: user.id } })}
        />
      )}
      errorLabel="No se pudieron cargar las personas del equipo."
      emptyLabel="Todavía no hay personas en el equipo."
      emptyIcon={Users}
    />
  );
}
