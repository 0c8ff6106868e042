/*
 * Lists the followers of a business in one of two scopes, with a total above the rows. The chosen
 * scope is the page's only state: it selects the query and the texts, and as the reset key of the
 * scroll position it ties that to the list on show.
 */
import Heart from 'lucide-react-native/icons/heart';
import { useState } from 'react';
import { ListPage } from '@/shell/pages/ListPage';
import { ChipGroup, StatTile, Text } from '@/ui';
import { FollowerRow } from './components/FollowerRow';
import { type FollowerScope, useFollowers } from './followersQuery';

const SCOPES: { value: FollowerScope; label: string }[] = [
  { value: 'branch', label: 'Cuentas de sucursal' },
  { value: 'store', label: 'Siguen el negocio' },
];

/**
 * Keyed by scope, so a new scope needs an entry here as well as a chip.
 */
const TEXTS = {
  branch: {
    description: 'Cuentas de la sucursal activa',
    total: 'Cuentas vinculadas',
    empty: 'Las cuentas aparecerán aquí cuando un cliente las active desde esta sucursal.',
  },
  store: {
    description: 'Personas que eligieron seguir el negocio',
    total: 'Seguidores del negocio',
    empty: 'Aquí aparecerán quienes toquen «Seguir» en tu tienda.',
  },
} as const;

export function FollowersPage() {
  const [scope, setScope] = useState<FollowerScope>('branch');
  const query = useFollowers(scope);
  // Without data the list is empty and the total 0, yet the tile shows a dash, so that loading
  // isn't mistaken for having no followers. With 50 items of 120, the note says that the 50 latest
  // are shown.
  const { total = 0, items = [] } = query.data ?? {};
  const texts = TEXTS[scope];
  return (
    <ListPage
      title="Seguidores"
      description={texts.description}
      intro={
        <>
          <ChipGroup value={scope} options={SCOPES} onChange={setScope} />
          <StatTile label={texts.total} value={query.data ? String(total) : '—'} />
          {items.length > 0 && items.length < total ? (
            <Text variant="caption" tone="muted">
              {`Mostrando los ${items.length} más recientes de ${total}.`}
            </Text>
          ) : null}
        </>
      }
      query={query}
      rows={items.map((follower) => ({ ...follower, id: follower.customerId }))}
      renderRow={(follower) => <FollowerRow follower={follower} />}
      scrollResetKey={scope}
      errorLabel="No se pudieron cargar los seguidores."
      emptyLabel={texts.empty}
      emptyIcon={Heart}
    />
  );
}
