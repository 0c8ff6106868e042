import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useBranchSettings, useMyWorkspaces } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { useBranchSetupStatus } from '@/domain/branches/setup/branchSetupQueries';
import { Callout } from '@/ui';
import { noWebOrders } from './noWebOrders';
import { useOnlineStoreConfig } from './onlineConfigQueries';

type WebOrdersNoteProps = {
  branchId: string;
  /** For a page on which other orders arrive, too: a branch may want nothing but those. */
  sellsOtherwise?: boolean;
  /** Nobody reads it again while a page stays open all day: above a busy list, it would grow old. */
  warnsOfPayment?: boolean;
  /** What keeps customers from ordering where the branch does want orders from the web. */
  children?: ReactNode;
};

/** A store that customers can see looks open also where nobody can order, or pay, there. */
export function WebOrdersNote({
  branchId,
  sellsOtherwise = false,
  warnsOfPayment = true,
  children,
}: WebOrdersNoteProps) {
  const { data: settings } = useBranchSettings(branchId);
  const { data: workspaces } = useMyWorkspaces();
  const maySetUp = useCanAt(branchId, PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const mayManageStore = useCanAt(branchId, PERMISSIONS.ONLINE_STORE_MANAGE);
  const { data: store } = useOnlineStoreConfig(mayManageStore ? branchId : null);
  const { data: status } = useBranchSetupStatus(branchId, maySetUp);
  if (!settings || (mayManageStore && !store)) return null;

  // What the button below leads to is the store's own switch.
  const isOpen = store?.acceptsOnlineOrders ?? isSwitchedOn(settings, 'acceptsOnlineOrders');
  if (isOpen && children) return children;
  const isUnpaid = warnsOfPayment && status?.payments.onlineEnabled === 0;
  if (isOpen ? !isUnpaid : sellsOtherwise) return null;

  const branches = workspaces?.items ?? [];
  const name = branches.find((branch) => branch.branchId === branchId)?.branchName;
  const place = branches.length > 1 && name ? ` en ${name}` : '';
  const { title, description, label } = isOpen ? unpaid(place) : closed(place);
  const open = () =>
    router.navigate({
      pathname: '/(app)/onboarding/branch-setup',
      params: { branchId, step: 'online' },
    });
  return (
    <Callout
      variant="warning"
      title={title}
      description={description}
      action={maySetUp && mayManageStore ? { label, onPress: open } : undefined}
    />
  );
}

const closed = (place: string) => ({
  ...noWebOrders(`«Recibir pedidos por internet» está apagado${place}`),
  label: 'Recibir pedidos',
});

const unpaid = (place: string) => ({
  title: 'En la web no se puede pagar',
  description: `Recibe pedidos, pero ningún medio de pago está habilitado para ellos${place}: el cliente llega al final y no puede pagar.`,
  label: 'Elegir medios de pago',
});
