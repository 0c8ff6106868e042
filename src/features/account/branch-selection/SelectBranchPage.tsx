/*
 * Lists the branches that the user may work in and enters the one that is pressed. The rows, the
 * empty state and the row for a further branch all hang on the same list and on the right to
 * create branches. Choosing goes through enter, which switches the branch and then replaces this
 * screen with the app, while creating one only pushes the onboarding screen on top.
 */
import { router } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { requestPermissionResync } from '@/core/api/apiClient';
import { usePermission } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { changeBranch } from '@/core/session/changeBranch';
import { useMyWorkspaces } from '@/domain/branches/branchQueries';
import { Screen, StateView, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { PageHeading } from '@/ui/screen/PageHeading';
import { space } from '@/ui/tokens';
import { AddBranchRow } from './components/AddBranchRow';
import { BranchRow } from './components/BranchRow';
import { NoBranch } from './components/NoBranch';
import { SignOutButton } from './components/SignOutButton';

/** Where a signed-in user without an active branch picks the one to work in. */
export function SelectBranchPage() {
  // The option asks for polling while the list is empty, because NoBranch promises that the screen
  // updates by itself once a branch is assigned.
  const { data, isLoading, isLoadingError, refetch } = useMyWorkspaces({ pollWhenEmpty: true });
  // Decides two things: which of its two messages NoBranch shows, and whether a row for another
  // branch follows a list that isn't empty.
  const canCreate = usePermission(PERMISSIONS.BRANCH_CREATE);
  const { isTablet } = useBreakpoint();
  // Empty before the first answer too, so the length alone doesn't tell "none" from "not yet";
  // StateView gets the loading and error flags for that.
  const branches = data?.items ?? [];

  // Whoever waits here may just have been given a role.
  useEffect(() => {
    // Asked for once per mount. The right to create a branch is read from the permissions, so an
    // outdated set could hide that way out.
    requestPermissionResync();
  }, []);

  return (
    <Screen reserveDock={false} contentStyle={styles.content}>
      <View style={[styles.heading, isTablet && styles.lowered]}>
        <PageHeading title="Elegí tu sucursal" variant="heading" />
        <Text tone="muted">Con la que vas a operar. Podés cambiarla después.</Text>
      </View>
      <SettlingRows order={branches.length} style={styles.list}>
        <StateView
          loading={isLoading}
          skeletonRows={3}
          error={isLoadingError}
          errorLabel="No pudimos traer tus sucursales."
          onRetry={() => void refetch()}
        >
          {branches.map((branch) => (
            <BranchRow key={branch.branchId} ws={branch} onPress={() => enter(branch.branchId)} />
          ))}
          {branches.length === 0 ? (
            <NoBranch canCreate={canCreate} onCreate={createBranch} />
          ) : null}
          {branches.length > 0 && canCreate ? <AddBranchRow onPress={createBranch} /> : null}
        </StateView>
      </SettlingRows>
      <View style={styles.footer}>
        <SignOutButton />
      </View>
    </Screen>
  );
}

/**
 * Pushed, not replaced, so going back returns to the choice of branch.
 */
const createBranch = () => router.push('/(app)/onboarding/create-branch');

function enter(branchId: string) {
  // The branch is active at once; its data arrives while the first app opens.
  void changeBranch(branchId);
  // Replaced, so that going back from the app doesn't lead to this choice again.
  router.replace('/(app)');
}

/**
 * The automatic top margin of the footer takes up the height left over, which keeps signing out
 * apart from a short list.
 */
const styles = StyleSheet.create({
  content: {
    width: '100%',
    maxWidth: 560,
    alignSelf: 'center',
    gap: space.xl,
  },
  heading: { gap: space.xs, paddingTop: space.xl },
  lowered: { paddingTop: 80 },
  list: { gap: space.md },
  footer: { marginTop: 'auto' },
});
