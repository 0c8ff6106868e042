/*
 * Pins down how a till's state turns into alerts, then how the store behind them notifies its
 * readers. Each table row changes a state without trouble and checks the labels in order, the
 * worst tone and whether something waits to be dealt with.
 */
import { alertsUiStore } from './alertsUiStore';
import { buildTerminalAlerts, hasActionableBacklog, worstTone } from './terminalAlerts';

/**
 * Yields no alert, so a row's labels come from its own change, and the tone falls back to
 * 'success'.
 */
const quiet = {
  onlinePending: 0,
  unprinted: 0,
  isKitchenUnreached: false,
  unserved: [],
  isOffline: false,
  unsyncedSales: 0,
  heldUpOrders: 0,
  realtimeDown: false,
};

// Being offline hides the unsynced label but keeps its count: with 2 sales the backlog is true,
// without any it is false.
it.each([
  [{}, [], 'success', false],
  [{ isOffline: true }, ['Sin conexión'], 'danger', false],
  [{ isOffline: true, unsyncedSales: 2 }, ['Sin conexión'], 'danger', true],
  [
    { isKitchenUnreached: true },
    ['Los pedidos de este equipo no llegan a cocina'],
    'warning',
    false,
  ],
  [{ unserved: ['Postres'] }, ['Ninguna pantalla recibe Postres'], 'warning', false],
  [{ unsyncedSales: 2 }, ['Sin sincronizar · 2'], 'warning', true],
  [{ unsyncedSales: 2, heldUpOrders: 1 }, ['Pedidos que no salieron · 1'], 'danger', true],
  [
    { onlinePending: 3, unprinted: 1, realtimeDown: true },
    ['Pedidos nuevos · 3', 'Sin imprimir · 1', 'Sin tiempo real'],
    'danger',
    true,
  ],
])('%j is worth the alerts %j', (change, labels, tone, hasBacklog) => {
  const alerts = buildTerminalAlerts({ ...quiet, ...change });
  expect(alerts.map(({ label }) => label)).toEqual(labels);
  expect(worstTone(alerts)).toBe(tone);
  expect(hasActionableBacklog(alerts)).toBe(hasBacklog);
});

it('tells its readers only of what changed, and is silent before the sheet opens', () => {
  const { setAlerts, setSilence, openSheet } = alertsUiStore.getState();
  const seen = jest.fn();
  setSilence(() => seen(`silent, sheet open: ${alertsUiStore.getState().sheetOpen}`));
  const stop = alertsUiStore.subscribe(({ alerts, sheetOpen }) => seen(alerts.length, sheetOpen));
  const look = (onlinePending: number) =>
    setAlerts(buildTerminalAlerts({ ...quiet, onlinePending }));
  look(1);
  look(1);
  look(2);
  openSheet();
  stop();
  // Four calls from three looks: the second look(1) builds equal alerts and tells nobody. The
  // silence callback still reads a closed sheet, and the subscriber hears of the opening after it.
  expect(seen.mock.calls).toEqual([
    [1, false],
    [1, false],
    ['silent, sheet open: false'],
    [1, true],
  ]);
});
