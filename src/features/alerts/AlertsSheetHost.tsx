/*
 * Decides which sheet is on screen and what the user may reach from it. Whether the alerts are
 * open is kept in the shared store, so that the header can open them, while the remedy that
 * follows is state of this component. Rights turn into openers or null here, and `AlertsSheet`
 * draws its rows accordingly.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { alertsUiStore, useAlerts, useAlertsSheetOpen } from '@/domain/alerts/alertsUiStore';
import { PrintHealthSheetHost } from '@/domain/alerts/printHealth';
import { AlertsSheet } from './AlertsSheet';
import { useHeldUpNotice } from './held-up-orders/useHeldUpNotice';
import { KitchenReadsSheet } from './KitchenReadsSheet';
import { OfflineSalesSheet } from './OfflineSalesSheet';

/** The alerts, and the sheets in which some of them are dealt with. */
export function AlertsSheetHost() {
  const alerts = useAlerts();
  const isOpen = useAlertsSheetOpen();
  // A single value, so that no two remedies are ever open together.
  const [remedy, setRemedy] = useState<'print' | 'kitchen' | 'offline' | null>(null);
  const maySetUpScreens = useCan('BRANCH_SETTINGS_EDIT');
  const mayOpenPrinters = useCan('SETTINGS_PRINTERS_VIEW');
  // Null without the right. The kitchen alert builds on both openers: with both it asks how the
  // kitchen reads its orders, with one it goes straight there, with none its row can't be pressed.
  const openScreens = maySetUpScreens ? () => router.push('/kds-screens') : null;
  const openPrinters = mayOpenPrinters ? () => router.push('/settings/printers') : null;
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
          onOpenKitchen={
            openScreens && openPrinters ? () => setRemedy('kitchen') : (openScreens ?? openPrinters)
          }
          onOpenScreens={openScreens}
          onOpenOffline={() => setRemedy('offline')}
          onOpenOnline={() => router.push('/orders')}
        />
      ) : null}
      <PrintHealthSheetHost open={remedy === 'print'} onClose={closeRemedy} />
      {remedy === 'kitchen' ? <KitchenReadsSheet onClose={closeRemedy} /> : null}
      {remedy === 'offline' ? <OfflineSalesSheet onClose={closeRemedy} /> : null}
    </>
  );
}

/**
 * Kept outside the component and looking up the store when called, so the cleanup above needs no
 * dependencies.
 */
const closeSheet = () => alertsUiStore.getState().closeSheet();
