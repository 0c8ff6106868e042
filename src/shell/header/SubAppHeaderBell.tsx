/*
 * Shows the alerts button while there are alerts and a muted bell otherwise; both open the same
 * sheet.
 */
import Bell from 'lucide-react-native/icons/bell';
import { AlertsFab } from '@/domain/alerts/AlertsFab';
import { alertsUiStore, useAlerts } from '@/domain/alerts/alertsUiStore';
import { colors } from '@/ui/tokens';
import { HeaderButton } from './HeaderButton';

export function SubAppHeaderBell() {
  const alerts = useAlerts();
  return alerts.length > 0 ? (
    <AlertsFab alerts={alerts} onPress={openSheet} />
  ) : (
    <HeaderButton
      icon={Bell}
      label="Avisos"
      size={20}
      color={colors.textMuted}
      onPress={openSheet}
    />
  );
}

/**
 * The store is read at the moment of the press, so the handler needs no subscription.
 */
const openSheet = () => alertsUiStore.getState().openSheet();
