/*
 * Tells whoever watches the online orders why the web brings none at the moment. The site, the
 * branch and its settings are queried, and the first cause that applies decides the note: a
 * disabled site, then web orders switched off on the site, then a closed branch. The last two go
 * as children into the shared note, which gets the branch and two hints drawn from the orders in
 * the list.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { branchQuery, useBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import { noWebOrders } from '@/domain/online-store/branch-store/noWebOrders';
import { WebOrdersNote } from '@/domain/online-store/branch-store/WebOrdersNote';
import { websiteQuery } from '@/domain/online-store/website/websiteQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { Callout } from '@/ui';

/** The page stays open all day, and the web may be switched on again on another device. */
const REFRESH_MS = 60_000;

type StoppedWebNoteProps = { branchId: string; orders: readonly Pick<OnlineOrder, 'channel'>[] };

/** Earlier orders stay in the list, and hide that no new ones can come. */
export function StoppedWebNote({ branchId, orders }: StoppedWebNoteProps) {
  // Without this right the site query stays disabled: it has no data and doesn't count as loading,
  // so the orders have to stand in for the site below.
  const maySeeSite = useCan(PERMISSIONS.WEBSITE_VIEW);
  const site = useQuery({ ...websiteQuery, enabled: maySeeSite, refetchInterval: REFRESH_MS });
  const branch = useQuery({ ...branchQuery(branchId), refetchInterval: REFRESH_MS });
  const { data: settings } = useBranchSettings(branchId);
  if (site.isLoading || branch.isLoading) return null;

  const isEmpty = orders.length === 0;
  const hasWebOrders = orders.some(({ channel }) => channel === 'ONLINE');
  const status = site.data?.status;
  if (status === 'DISABLED') return <SiteNote reason="tu sitio web está deshabilitado" />;
  // Whoever may not see the site knows by the orders that it brought that there is one.
  if (site.data ? status !== 'PUBLISHED' : !isEmpty && !hasWebOrders) return null;
  // An empty list proves nothing about other channels, so the QR setting is asked; otherwise a
  // list with only QR orders shows that the house sells without the web. Both switches are
  // compared with false, so data that didn't arrive accuses nobody.
  return (
    <WebOrdersNote
      branchId={branchId}
      sellsOtherwise={isEmpty ? isSwitchedOn(settings, 'qrOrderingEnabled') : !hasWebOrders}
      warnsOfPayment={isEmpty}
    >
      {site.data?.onlineOrdersEnabled === false ? (
        <SiteNote reason="«Pedidos en línea» está apagado en Tu sitio web › Menú público" />
      ) : branch.data?.isOpen === false ? (
        <ClosedBranchNote name={branch.data.name} />
      ) : null}
    </WebOrdersNote>
  );
}

/**
 * Whoever may not edit the site still reads the reason, but gets no button.
 */
function SiteNote({ reason }: { reason: string }) {
  const mayEdit = useCan(PERMISSIONS.WEBSITE_EDIT);
  const open = () => router.navigate('/online/website');
  const action = mayEdit ? { label: 'Configurar el sitio', onPress: open } : undefined;
  return <Callout variant="warning" {...noWebOrders(reason)} action={action} />;
}

function ClosedBranchNote({ name }: { name: string }) {
  const mayEdit = useCan(PERMISSIONS.BRANCH_EDIT);
  const open = () => router.navigate('/settings/branches');
  const action = mayEdit ? { label: 'Ver sucursales', onPress: open } : undefined;
  return (
    <Callout
      variant="warning"
      {...noWebOrders(`«Abierta» está apagado en ${name}`)}
      action={action}
    />
  );
}
