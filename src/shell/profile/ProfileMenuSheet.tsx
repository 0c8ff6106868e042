/*
 * Lists what people can do with their account: visit settings and account pages, widen the rail,
 * change business or sign out. Plain visits close the sheet and push a route. The two ways out
 * share one path: the sheet closes, a question follows if there is no connection, open forms are
 * asked about unsaved work, and only then the session ends and the route is replaced.
 */
import { type Href, router } from 'expo-router';
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import LogOut from 'lucide-react-native/icons/log-out';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';
import UserRound from 'lucide-react-native/icons/user-round';
import { StyleSheet, View } from 'react-native';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { accountShortcuts } from '@/core/navigation/settingsHub';
import { useAccountMe } from '@/core/session/accountProfile';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { useCurrentUser } from '@/core/session/currentUserStore';
import { clearSession, leaveBusiness } from '@/core/session/signOut';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import {
  countUnsentSales,
  unsentSalesText,
} from '@/domain/sales/offline-queue/storage/unsentSales';
import { BottomSheet, confirmDestructive, SheetScroll } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';
import { leaveForms } from '../pages/leaveForms';
import { useShellStore } from '../shellStore';
import { ProfileHeader } from './ProfileHeader';
import { ProfileMenuRow } from './ProfileMenuRow';

type ProfileMenuSheetProps = { open: boolean; onClose: () => void };

/** What concerns the person: their account, their businesses, and the way out. */
export function ProfileMenuSheet({ open, onClose }: ProfileMenuSheetProps) {
  const tenantId = useCurrentUser()?.tenantId;
  const hasAccount = useHasAccountSession();
  // Passes true only while the sheet is open and an account session exists. Until an answer is
  // there the list is empty, so the header shows no business and the row reads 'Mis negocios'.
  const businesses = useAccountMe(open && hasAccount).data?.businesses ?? [];
  const shortcuts = useShortcuts();
  const isRailExpanded = useShellStore((state) => state.isRailExpanded);
  // The row calls this without onClose, so its label can change between 'Expandir menú' and
  // 'Contraer menú' under the finger.
  const toggleRailExpanded = useShellStore((state) => state.toggleRailExpanded);
  const visit = (route: Href) => {
    onClose();
    router.push(route);
  };
  // The order matters: nothing is ended before every question has been answered. Whoever declines
  // at the offline question or at a form keeps the session and the page.
  const leave = (end: () => Promise<void>, route: Href) => {
    onClose();
    void askWithoutService(() =>
      leaveForms(async () => {
        // Awaited so that the new route opens only once the session has ended. If this rejects,
        // the route is not replaced.
        await end();
        // Replaces instead of pushing, so that the page left behind is not what going back from
        // the new one leads to.
        router.replace(route);
      }),
    );
  };
  return (
    <BottomSheet visible={open} aria-label="Cuenta" onClose={onClose}>
      <SheetScroll keyboardDismissMode="on-drag" contentContainerStyle={styles.body}>
        <ProfileHeader
          business={businesses.find((business) => business.tenantId === tenantId)?.name}
        />
        {shortcuts.map(({ item, route }) => (
          <ProfileMenuRow
            key={item.to}
            icon={NAV_ICONS[item.icon]}
            label={item.label}
            onPress={() => visit(route)}
          />
        ))}
        {shortcuts.length > 0 ? <View style={styles.separator} /> : null}
        <ProfileMenuRow
          icon={LayoutGrid}
          label={isRailExpanded ? 'Contraer menú' : 'Expandir menú'}
          onPress={toggleRailExpanded}
        />
        <ProfileMenuRow icon={UserRound} label="Mi cuenta" onPress={() => visit('/account')} />
        {hasAccount ? (
          <ProfileMenuRow
            icon={ArrowLeftRight}
            label={businesses.length > 1 ? 'Cambiar de negocio' : 'Mis negocios'}
            onPress={() => leave(leaveBusiness, '/(auth)/businesses')}
          />
        ) : null}
        <ProfileMenuRow
          icon={MonitorSmartphone}
          label="Sesiones activas"
          onPress={() => visit('/account/sessions')}
        />
        <View style={styles.separator} />
        <ProfileMenuRow
          icon={LogOut}
          label="Cerrar sesión"
          color={colors.danger}
          onPress={() => leave(clearSession, '/(auth)/login')}
        />
      </SheetScroll>
    </BottomSheet>
  );
}

/** At a change of shift people sign out by habit, and without the service nobody gets in again. */
async function askWithoutService(leave: () => void) {
  // With a connection there is nothing to warn of, and the forms are asked straight away.
  if (isOnline()) return leave();
  // Counted before the question appears, because its text depends on the number.
  const unsent = await countUnsentSales();
  // With no unsent sales the second entry is false and is filtered out before joining, so the
  // message is the first sentence group alone.
  const message = [
    'Nadie va a poder entrar en este equipo hasta que vuelva la conexión. Si no salís, se puede seguir vendiendo.',
    unsent > 0 && `${unsentSalesText(unsent)}, y lo vendido está solo en este equipo.`,
  ];
  // Only the confirmation carries `leave` on.
  confirmDestructive({
    title: '¿Salir sin conexión?',
    message: message.filter(Boolean).join(' '),
    confirmLabel: 'Salir igual',
    onConfirm: leave,
  });
}

function useShortcuts() {
  // Undefined when the filtered navigation has no such app; accountShortcuts is called all the
  // same.
  const settingsApp = useFilteredNavigationData().find(({ id }) => id === 'configuracion');
  // An empty array drops an item that has no phone route: of three items with one such, two rows
  // remain. The separator below the shortcuts depends on this final count.
  return accountShortcuts(settingsApp, 'mobile', ['/settings/branches']).flatMap((item) => {
    const route = mobileRouteForItem(item.to);
    return route ? { item, route } : [];
  });
}

const styles = StyleSheet.create({
  body: { paddingHorizontal: space.md, paddingBottom: space.xl },
  separator: {
    height: 1,
    marginVertical: space.sm,
    marginHorizontal: space.md,
    backgroundColor: colors.border,
  },
});
