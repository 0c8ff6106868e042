/*
 * Lists the kitchen stations of the current branch and opens the sheets for configuring them and
 * for sharing a display's link. Two pieces of state drive the sheets: form holds the station being
 * edited or "new", link the address to show. The add button and each card set the first, while the
 * second is set through the station actions. Closing a sheet puts its state back to null, which
 * unmounts it.
 */
import MonitorCog from 'lucide-react-native/icons/monitor-cog';
import { useState } from 'react';
import { openExternalUrl } from '@/core/device/platformCapabilities';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranches } from '@/domain/branches/branchQueries';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { ListPage } from '@/shell/pages/ListPage';
import { KitchenCompletionModeCallout } from './completion-mode/KitchenCompletionModeCallout';
import { StationCard } from './components/StationCard';
import { type DisplayLink, DisplayLinkSheet } from './DisplayLinkSheet';
import { KdsScreenFormSheet } from './KdsScreenFormSheet';
import { resolveScreenLocationLabel } from './screenLocations';
import { UnservedCategories } from './unserved/UnservedCategories';
import { useStationActions } from './useStationActions';

/** A station for editing it, "new" for adding one. */
type OpenForm = KdsScreen | 'new' | null;

export function KdsScreensConfigPage() {
  const branchId = useCurrentBranchId() ?? '';
  const screens = useKdsScreens(branchId);
  // Without it there is neither an add button nor onConfigure on the cards, the two ways into the
  // form.
  const canEdit = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const canSeeBranches = useCan(PERMISSIONS.BRANCH_VIEW);
  // Until there is data, or without the permission, the list is empty, and both the cards' branch
  // names and the form's options are made from that.
  const branches = useBranches({ isActive: true }, canSeeBranches).data?.items ?? [];
  // Holds the station as it was when its card was tapped; a later reading of the list doesn't
  // replace it.
  const [form, setForm] = useState<OpenForm>(null);
  const [link, setLink] = useState<DisplayLink | null>(null);
  // The actions get setLink itself, so a link they pass to it opens the sheet below.
  const actions = useStationActions(branchId, setLink);
  // Both "new" and null give undefined here, so the sheet is shown by form, not by editing. The
  // id, or "new", is also its key: going from one station to another mounts a fresh form instead
  // of keeping the fields of the last.
  const editing = form === 'new' ? undefined : (form ?? undefined);
  return (
    <ListPage
      title="Configurar pantallas"
      description="Estaciones de cocina y pantalla para clientes"
      create={canEdit && { label: 'Nueva pantalla', onPress: () => setForm('new') }}
      intro={
        <>
          {screens.data?.length ? <KitchenCompletionModeCallout /> : null}
          <UnservedCategories />
        </>
      }
      query={screens}
      rows={screens.data}
      separator="gap"
      renderRow={(screen) => (
        <StationCard
          screen={screen}
          branchName={resolveScreenLocationLabel(screen.locationId, branches)}
          actions={actions}
          onConfigure={canEdit ? () => setForm(screen) : undefined}
        />
      )}
      errorLabel={
        httpStatusOf(screens.error) === 403
          ? 'No tenés permiso para ver las pantallas. Pedile acceso a un encargado.'
          : 'No se pudieron cargar las pantallas.'
      }
      emptyLabel="Sin pantallas configuradas. Tocá + para crear una."
      emptyIcon={MonitorCog}
    >
      {form ? (
        <KdsScreenFormSheet
          key={editing?.id ?? 'new'}
          editing={editing}
          branches={branches}
          branchId={branchId}
          onClose={() => setForm(null)}
        />
      ) : null}
      {link ? (
        <DisplayLinkSheet
          link={link}
          onClose={() => setLink(null)}
          onOpen={(url) => void openDisplayLink(url)}
        />
      ) : null}
    </ListPage>
  );
}

/**
 * Nobody awaits this, so it reports a failure itself: a false result from openExternalUrl becomes
 * a toast. The link's sheet stays open either way, with the code and the address still at hand.
 */
async function openDisplayLink(url: string) {
  if (await openExternalUrl(url)) return;
  addToast({
    title: 'No se pudo abrir el display',
    description: 'Revisá que el dispositivo tenga un navegador disponible.',
    color: 'danger',
  });
}
