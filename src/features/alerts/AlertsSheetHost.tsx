import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { alertsUiStore, useAlerts, useAlertsSheetOpen } from '@/domain/alerts/alertsUiStore';
import { PrintHealthSheetHost } from '@/domain/alerts/printHealth';
import { AlertsSheet } from './AlertsSheet';
import { useHeldUpNotice } from './held-up-orders/useHeldUpNotice';
import { OfflineSalesSheet } from './OfflineSalesSheet';

/** The alerts, and the sheets in which two of them are dealt with. */
export function AlertsSheetHost() {
  const alerts = useAlerts();
  const isOpen = useAlertsSheetOpen();
  const [remedy, setRemedy] = useState<'print' | 'offline' | null>(null);
  const maySetUpKitchen = useCan('BRANCH_SETTINGS_EDIT');
  const closeRemedy = () => setRemedy(null);
  useHeldUpNotice(() => setRemedy('offline'));

  // The next user must not find the sheet open.
  useEffect(() => closeSheet, []);

  return (
    <>
      {isOpen ? (
        <AlertsSheet
          alerts={alerts}
          onClose={closeSheet}
          onSilence={() => alertsUiStore.getState().silence()}
          onOpenPrint={() => setRemedy('print')}
          onOpenKitchen={maySetUpKitchen ? () => router.push('/kds-screens') : null}
          onOpenOffline={() => setRemedy('offline')}
          onOpenOnline={() => router.push('/orders')}
        />
      ) : null}
      <PrintHealthSheetHost open={remedy === 'print'} onClose={closeRemedy} />
      {remedy === 'offline' ? <OfflineSalesSheet onClose={closeRemedy} /> : null}
    </>
  );
}

const closeSheet = () => alertsUiStore.getState().closeSheet();
