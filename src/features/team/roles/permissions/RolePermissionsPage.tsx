/*
 * Shows the permissions of one role by area, with a search, an overall coverage card and, where
 * allowed, switches. The role comes from the roles list and the permissions from
 * useRolePermissionMatrix, which is told whether the page is read-only. Both sources are folded
 * into one state, from which the description, the skeleton, the card and the list follow.
 * AppSection receives the matrix's toggle and setMany as they are, while this page keeps which
 * areas are open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { Role } from '@/domain/people/roles/role';
import { useRoles } from '@/domain/people/roles/roleQueries';
import { PlainPage } from '@/shell/pages/PlainPage';
import {
  Callout,
  Card,
  ListSearchField,
  Skeleton,
  StateView,
  Text,
  tabularNums,
  useAppColor,
} from '@/ui';
import { font, radius, space } from '@/ui/tokens';
import { AppSection } from './components/AppSection';
import { CoverageBar } from './components/CoverageBar';
import { useRolePermissionMatrix } from './useRolePermissionMatrix';

export function RolePermissionsPage({ id }: { id: string }) {
  const roles = useRoles();
  const role = roles.data?.items.find((one) => one.id === id);
  const mayEdit = useCan(PERMISSIONS.ROLES_ASSIGN_PERMISSIONS);
  // An unknown role counts as read-only: while the list loads, if it failed, or if the id is not
  // in it, nobody can edit what might be a system role.
  const readOnly = !role || role.isSystem || !mayEdit;
  const matrix = useRolePermissionMatrix(id, readOnly);
  const { apps, totals, search, changing } = matrix;
  // A failed roles list is not 'failed' here. The matrix can still be read, and the missing role
  // makes it read-only with a callout that says why.
  const state = matrix.isLoading || roles.isPending ? 'loading' : matrix.error ? 'failed' : 'read';
  // Holds an entry only for areas that somebody has opened or closed by hand.
  const [expanded, setExpanded] = useState<Readonly<Record<string, boolean>>>({});
  const summary = `${totals.active} de ${totals.total} permisos`;
  return (
    <PlainPage
      title={role?.name ?? 'Permisos del rol'}
      description={UNREAD[state] ?? `${summary}${readOnly ? ' · solo lectura' : ''}`}
    >
      {/* The search below can be pressed already, and stays where it is. */}
      {state === 'loading' ? <Skeleton height={COVERAGE_HEIGHT} radius={radius.lg} /> : null}
      {state === 'read' && totals.total > 0 ? <Coverage summary={summary} {...totals} /> : null}
      <ListSearchField label="Buscar permiso" text={search} onChange={matrix.setSearch} />
      <StateView
        loading={state === 'loading'}
        error={state === 'failed'}
        errorLabel="No se pudo cargar la matriz de permisos."
        empty={apps.length === 0}
        emptyLabel={search.trim() ? 'Sin permisos que coincidan.' : 'Sin permisos en el catálogo.'}
      >
        <View style={styles.apps}>
          {readOnly ? <Callout title="Solo lectura" description={reasonOf(role, mayEdit)} /> : null}
          {apps.map((block) => {
            const { id: appId } = block.app;
            // Without a choice by hand, an area is closed normally and open during a search. A
            // choice by hand outlasts the search: an area closed once stays closed even when it
            // has hits.
            const isOpen = expanded[appId] ?? block.matches;
            return (
              <AppSection
                key={appId}
                app={block}
                expanded={isOpen}
                readOnly={readOnly}
                changing={changing}
                onToggleExpand={() => setExpanded({ ...expanded, [appId]: !isOpen })}
                onToggle={matrix.toggle}
                onSetMany={matrix.setMany}
              />
            );
          })}
        </View>
      </StateView>
    </PlainPage>
  );
}

/** In the place of a count, which would say that the role may do nothing. */
const UNREAD = { loading: 'Cargando…', failed: '', read: undefined };

/**
 * Called only when the page is read-only. The system role comes first because its reason holds
 * whatever the user may do; after that, a user who may edit can only be here because the role was
 * not found.
 */
function reasonOf(role: Role | undefined, mayEdit: boolean) {
  if (role?.isSystem) {
    return 'Es un rol de sistema: sus permisos vienen fijos y no se pueden modificar.';
  }
  return mayEdit
    ? 'No se pudo confirmar de qué rol se trata, así que no se habilita la edición.'
    : 'Tu rol no puede cambiar los permisos de otros roles.';
}

/**
 * The skeleton's height, standing where the coverage card will appear.
 */
const COVERAGE_HEIGHT = 70;

type CoverageProps = { summary: string; active: number; total: number };

/**
 * Needs a total above 0, which the page checks before rendering it; 0 of 0 would print NaN%. With
 * 7 of 9 the text is 78%.
 */
function Coverage({ summary, active, total }: CoverageProps) {
  const appColor = useAppColor();
  return (
    <Card style={styles.coverage}>
      <View style={styles.line}>
        <Text style={styles.strong}>{summary}</Text>
        <Text tone="muted" style={tabularNums}>{`${Math.round((active / total) * 100)}%`}</Text>
      </View>
      <CoverageBar active={active} total={total} color={appColor} />
    </Card>
  );
}

const styles = StyleSheet.create({
  apps: { gap: space.md },
  coverage: { gap: space.md },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  strong: { flexShrink: 1, fontWeight: font.weight.bold },
});
