/*
 * Feeds `alertsUiStore` with the current alerts and the means to silence them, so that header and
 * sheet read both from one place. While something waits to be acted on, it also pulses every seven
 * seconds.
 */
import { useEffect } from 'react';
import { alertsUiStore } from '@/domain/alerts/alertsUiStore';
import { hasActionableBacklog } from '@/domain/alerts/terminalAlerts';
import { useTerminalAlerts } from '@/domain/alerts/useTerminalAlerts';

const PULSE_MS = 7000;

/** Draws nothing. */
export function AlertsController() {
  const { alerts, silence } = useTerminalAlerts();
  const hasBacklog = hasActionableBacklog(alerts);

  useEffect(() => alertsUiStore.getState().setAlerts(alerts), [alerts]);

  useEffect(() => alertsUiStore.getState().setSilence(silence), [silence]);

  // Depends on the yes or no alone, so a changed list does not restart the interval.
  useEffect(() => {
    if (!hasBacklog) return;
    const timer = setInterval(alertsUiStore.getState().pulse, PULSE_MS);
    return () => clearInterval(timer);
  }, [hasBacklog]);

  return null;
}
