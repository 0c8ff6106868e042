/*
 * Lists the branches and opens the form sheet over them, empty for a new one or filled for the one
 * that was tapped. One piece of state decides which, and closing the sheet clears it. A branch
 * that was just created leads on to its set-up, and each row carries the notice of an unfinished
 * one.
 */
import { router } from 'expo-router';
import Store from 'lucide-react-native/icons/store';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { UnfinishedSetup } from '@/domain/branches/setup/UnfinishedSetup';
import type { Branch } from '@/domain/branches/types';
import { ListPage } from '@/shell/pages/ListPage';
import { space } from '@/ui/tokens';
import { BranchFormSheet } from './BranchFormSheet';
import { BranchRow } from './components/BranchRow';
import { useBranchesPageState } from './useBranchesPageState';

/** The places of the business. */
export function BranchesListPage() {
  const { query, items, summary } = useBranchesPageState();
  // Two separate rights: without this one the list gets no create action, and without the next the
  // rows can't be pressed.
  const mayCreate = useCan(PERMISSIONS.BRANCH_CREATE);
  const mayEdit = useCan(PERMISSIONS.BRANCH_EDIT);
  // Null keeps the sheet closed. The key of the sheet follows this value, 'new' or the id, so
  // another branch mounts a fresh form instead of inheriting what was typed for the last one.
  const [edited, setEdited] = useState<Branch | 'new' | null>(null);
  // In the subtitle, a null code becomes a dash and an empty city drops out: no code with the city
  // Arica gives "— · Arica", and code C1 without a city gives "C1".
  return (
    <ListPage
      title="Sucursales"
      summary={summary}
      create={
        mayCreate && {
          label: 'Nueva sucursal',
          emptyLabel: 'Crear sucursal',
          onPress: () => setEdited('new'),
        }
      }
      query={query}
      rows={items}
      renderRow={(branch) => (
        <>
          <BranchRow
            name={branch.name}
            subtitle={[branch.code ?? '—', branch.city].filter(Boolean).join(' · ')}
            isOpen={branch.isOpen}
            isActive={branch.isActive}
            onPress={mayEdit ? () => setEdited(branch) : undefined}
          />
          <UnfinishedSetup branchId={branch.id} style={styles.setup} />
        </>
      )}
      errorLabel="No se pudieron cargar las sucursales."
      emptyLabel="Todavía no hay sucursales."
      emptyIcon={Store}
    >
      {edited ? (
        <BranchFormSheet
          key={edited === 'new' ? 'new' : edited.id}
          branch={edited === 'new' ? undefined : edited}
          onClose={() => setEdited(null)}
          onCreated={(branchId) =>
            router.push({ pathname: '/(app)/onboarding/branch-setup', params: { branchId } })
          }
        />
      ) : null}
    </ListPage>
  );
}

const styles = StyleSheet.create({ setup: { paddingBottom: space.md } });
