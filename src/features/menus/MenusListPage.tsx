/*
 * Lists the menus, active ones first and paused ones after, below a panel with what applies at
 * each branch. The menus are read together with the branches, whose ids then drive the lookups of
 * the active menus. People with the edit permission also get a create action and cards that can be
 * pressed. Both open the same form sheet, which a single piece of state controls.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import CirclePause from 'lucide-react-native/icons/circle-pause';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useBranches } from '@/domain/branches/branchQueries';
import { useActiveMenus, useMenus } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { ListPage } from '@/shell/pages/ListPage';
import { readWith } from '@/shell/pages/pageQuery';
import { useAppColor } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { ActiveNowPanel } from './active-now/ActiveNowPanel';
import { MenuCard } from './components/MenuCard';
import { RowGroup } from './components/RowGroup';
import { MenuFormSheet } from './menu-form/MenuFormSheet';

export function MenusListPage() {
  const branchesQuery = useBranches();
  const query = readWith(useMenus({ includeInactive: true }), branchesQuery);
  const branches = branchesQuery.data?.items ?? [];
  // These results only feed the `order` string given to `SettlingRows`; each row of the panel asks
  // for its own branch.
  const inForce = useActiveMenus(branches.map(({ id }) => id));
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const color = useAppColor();
  const [sheet, setSheet] = useState<Menu | 'new' | null>(null);
  // Both 'new' and null end up as undefined, and the sheet is then keyed 'new'. A menu is keyed by
  // its id, so switching between menus mounts a fresh form instead of reusing typed values.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  const menus = query.data ?? [];
  const active = menus.filter(({ isActive }) => isActive);
  // `renderRow` puts the heading on the row that is the same object as `paused[0]`, so these
  // objects must go into `rows` uncopied. With none paused it is undefined, and no row matches.
  const paused = menus.filter(({ isActive }) => !isActive);
  return (
    <ListPage
      title="Menús"
      summary={summarizeMenus(active.length, paused.length)}
      create={
        isEditor && {
          label: 'Nuevo menú',
          emptyLabel: 'Crear menú',
          onPress: () => setSheet('new'),
        }
      }
      intro={query.data ? <ActiveNowPanel branches={branches} tone={color} /> : null}
      query={query}
      rows={[...active, ...paused]}
      separator="gap"
      renderRow={(menu) => (
        <RowGroup heading={menu === paused[0] ? 'En pausa' : undefined} icon={CirclePause}>
          {/* A branch without a menu says so in one more line. */}
          <SettlingRows order={inForce.map(({ data, status }) => `${status} ${!data}`).join()}>
            <MenuCard menu={menu} onPress={isEditor ? () => setSheet(menu) : undefined} />
          </SettlingRows>
        </RowGroup>
      )}
      errorLabel="No se pudieron cargar los menús."
      emptyLabel="Un menú muestra ciertos productos solo en los horarios que definís (ej. Almuerzo 12–15h). Creá el primero con +."
      emptyIcon={BookOpen}
    >
      {sheet ? (
        <MenuFormSheet key={edited?.id ?? 'new'} menu={edited} onClose={() => setSheet(null)} />
      ) : null}
    </ListPage>
  );
}

/**
 * One active and two paused give "1 menú · 2 en pausa". With none paused the second part is
 * dropped.
 */
const summarizeMenus = (active: number, paused: number) =>
  `${active} ${active === 1 ? 'menú' : 'menús'}${paused > 0 ? ` · ${paused} en pausa` : ''}`;
