import MonitorCog from 'lucide-react-native/icons/monitor-cog';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranches } from '@/domain/branches/branchQueries';
import { useKdsScreens } from '@/domain/kitchen/screens/kdsScreenQueries';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { openExternalUrl } from '@/domain/sales/offline-ids/platformCapabilities';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { HeaderAction, Screen, StateView } from '@/ui';
import { space } from '@/ui/tokens';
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
  const canEdit = useCan(PERMISSIONS.BRANCH_SETTINGS_EDIT);
  const canSeeBranches = useCan(PERMISSIONS.BRANCH_VIEW);
  const branches = useBranches({ isActive: true }, canSeeBranches).data?.items ?? [];
  const [form, setForm] = useState<OpenForm>(null);
  const [link, setLink] = useState<DisplayLink | null>(null);
  const actions = useStationActions(branchId, setLink);
  const editing = form === 'new' ? undefined : (form ?? undefined);
  return (
    <Screen
      header={
        <SubAppHeader
          title="Configurar pantallas"
          description="Estaciones de cocina y pantalla para clientes"
          actions={
            canEdit && (
              <HeaderAction
                icon={Plus}
                label="Nueva pantalla"
                primary
                onPress={() => setForm('new')}
              />
            )
          }
        />
      }
      contentStyle={styles.content}
    >
      <StateView
        loading={screens.isLoading}
        error={screens.isLoadingError}
        errorLabel={
          httpStatusOf(screens.error) === 403
            ? 'No tenés permiso para ver las pantallas. Pedile acceso a un encargado.'
            : 'No se pudieron cargar las pantallas.'
        }
        onRetry={() => void screens.refetch()}
        empty={screens.data?.length === 0}
        emptyIcon={MonitorCog}
        emptyLabel="Sin pantallas configuradas. Tocá + para crear una."
      >
        <KitchenCompletionModeCallout />
        <UnservedCategories />
        {screens.data?.map((screen) => (
          <StationCard
            key={screen.id}
            screen={screen}
            branchName={resolveScreenLocationLabel(screen.locationId, branches)}
            actions={actions}
            onConfigure={canEdit ? () => setForm(screen) : undefined}
          />
        ))}
      </StateView>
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
    </Screen>
  );
}

async function openDisplayLink(url: string) {
  if (await openExternalUrl(url)) return;
  addToast({
    title: 'No se pudo abrir el display',
    description: 'Revisá que el dispositivo tenga un navegador disponible.',
    color: 'danger',
  });
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.lg },
});
