/*
 * Registers the quick actions of the tables page, built anew from the current view, the
 * permissions and the number of service calls. The three views are there for everybody, the calls
 * for those who may attend them, and creating, arranging, QR points and recovery for those who
 * manage the room. The page owns the state: the handlers just call the setters passed in, apart
 * from the QR points, which are a route of their own.
 */
import { router } from 'expo-router';
import ArchiveRestore from 'lucide-react-native/icons/archive-restore';
import Armchair from 'lucide-react-native/icons/armchair';
import BellRing from 'lucide-react-native/icons/bell-ring';
import Grid3x3 from 'lucide-react-native/icons/grid-3-x-3';
import LayoutTemplate from 'lucide-react-native/icons/layout-template';
import FloorPlan from 'lucide-react-native/icons/map';
import Plus from 'lucide-react-native/icons/plus';
import QrCode from 'lucide-react-native/icons/qr-code';
import { useCan } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useTableServiceCalls } from '@/domain/room/service-calls/serviceCallQueries';
import { useQuickActions } from '@/shell/quick-actions/useQuickActions';
import type { TablesSheet } from './TablesSheets';
import type { TablesView } from './useTablesView';

type RoomControls = {
  canManage: boolean;
  view: TablesView;
  setView: (view: TablesView) => void;
  setEditing: (isEditing: boolean) => void;
  setSheet: (sheet: TablesSheet) => void;
};

export function useTablesQuickActions({
  canManage,
  view,
  setView,
  setEditing,
  setSheet,
}: RoomControls) {
  const canAttend = useCan('TABLE_SERVICE_ATTEND');
  // A hook can't be called conditionally, so the permission goes into `enabled` instead, and no
  // calls are fetched for somebody who couldn't attend them.
  const { data: calls } = useTableServiceCalls(useCurrentBranchId(), { enabled: canAttend });
  // Zero also while the calls are loading or couldn't be read, so the label then falls back to the
  // one without a number.
  const callCount = canAttend ? (calls?.length ?? 0) : 0;

  // `shown` serves both as the view to switch to and as the one that marks the button active, so
  // the two can't drift apart.
  const viewAction = (id: string, label: string, icon: typeof FloorPlan, shown: TablesView) => ({
    id,
    label,
    icon,
    active: view === shown,
    onPress: () => setView(shown),
  });

  // The order here is the order handed over. Groups that aren't allowed spread an empty array,
  // which leaves no gap in the list.
  useQuickActions([
    viewAction('tables-compact', 'Vista compacta', Grid3x3, 'compact'),
    viewAction('tables-grid', 'Vista con sillas', Armchair, 'board'),
    viewAction('tables-plan', 'Plano del salón', FloorPlan, 'plan'),
    ...(canAttend
      ? [
          {
            id: 'table-calls',
            label: callCount > 0 ? `Llamadas pendientes · ${callCount}` : 'Llamadas del salón',
            icon: BellRing,
            onPress: () => setSheet({ kind: 'calls' }),
          },
        ]
      : []),
    ...(canManage
      ? [
          {
            id: 'table-create',
            label: 'Nueva mesa',
            icon: Plus,
            onPress: () => setSheet({ kind: 'form' }),
          },
          {
            id: 'table-layout',
            label: 'Editar distribución del salón',
            icon: LayoutTemplate,
            onPress() {
              // The layout is edited on the plan, so the view changes along with the mode. Editing
              // from the compact view would otherwise leave that view showing.
              setView('plan');
              setEditing(true);
            },
          },
          {
            id: 'table-qr',
            label: 'Gestionar puntos QR',
            icon: QrCode,
            onPress: () => router.push('/pos-qr-points'),
          },
          {
            id: 'table-deleted',
            label: 'Recuperar mesas eliminadas',
            icon: ArchiveRestore,
            onPress: () => setSheet({ kind: 'deleted' }),
          },
        ]
      : []),
  ]);
}
