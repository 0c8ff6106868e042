/*
 * Keeps the connection state of each printer in a small store that screens can subscribe to. Two
 * sources write to it: regular checks that ask the transport, and connects or disconnects that
 * people start. The second kind wins, so a check must notice when its answer has been overtaken.
 * For that, such changes are counted per printer, and a check compares the count from before and
 * after its question.
 */
import { createStore } from 'zustand';
import { ensureAndroidBlePermissions } from '@/platform/bluetooth/permissions';
import { inTime } from '../transport/inTime';
import { failureText } from '../transport/PrintTransportError';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import type { ThermalTransport } from '../transport/ThermalTransport';
import { getThermalTransport } from '../transport/transportRegistry';

const CONNECT_LIMIT_MS = 15_000;
const LATE_TEXT =
  'No respondió en 15 segundos. Suele ser que está apagada, fuera de alcance, o conectada a otro equipo.';

export type ConnectionStatus = 'connected' | 'connecting' | 'disconnected';

type Connection = { status: ConnectionStatus; lastError: string | null };

/**
 * Stands in for printers that have no entry yet, so readers need no case for a missing one.
 */
const UNKNOWN: Connection = { status: 'disconnected', lastError: null };

/** What a screen knows of its printers' connections. */
export function createConnectionMonitor() {
  const connections = createStore<Readonly<Record<string, Connection>>>(() => ({}));
  /** How often people changed a connection: what was asked of the printer before is out of date. */
  const changes = new Map<string, number>();

  const get = (deviceId: string) => connections.getState()[deviceId] ?? UNKNOWN;

  // The store merges at the top level, so other printers keep their entries. The spread keeps the
  // fields of this one that are not given.
  function set(deviceId: string, connection: Partial<Connection>) {
    connections.setState({ [deviceId]: { ...get(deviceId), ...connection } });
  }

  // For what people do. Raising the count makes the answers still under way for this printer
  // stale.
  function change(deviceId: string, connection: Partial<Connection>) {
    changes.set(deviceId, (changes.get(deviceId) ?? 0) + 1);
    set(deviceId, connection);
  }

  async function checkOne(transport: ThermalTransport, printer: ThermalPrinter) {
    const { deviceId } = printer;
    const changesBefore = changes.get(deviceId);
    const isConnected = await askTransport(transport, printer);
    const { status } = get(deviceId);
    // The count catches a connect that began, or even ended, during the question: asked at 1,
    // answered at 3, dropped. The status catches a check that started while the connect was
    // already running, when the count is the same on both sides.
    if (changes.get(deviceId) !== changesBefore || status === 'connecting') return;
    const next = isConnected ? 'connected' : 'disconnected';
    // Writes only a real change, so that repeated checks don't wake the subscribers. The last
    // error is left as it was.
    if (next !== status) set(deviceId, { status: next });
  }

  return {
    connections,

    async check(printers: readonly ThermalPrinter[]) {
      const transport = await getThermalTransport();
      if (transport) await Promise.all(printers.map((printer) => checkOne(transport, printer)));
    },

    /** Answers whether it worked; the reason why not is the connection's last error. */
    async connect(printer: ThermalPrinter): Promise<boolean> {
      const { deviceId } = printer;
      const transport = await getThermalTransport();
      if (!transport) return false;
      // Set before the permissions are asked for, so checks hold back from here on.
      change(deviceId, { status: 'connecting' });
      await ensureAndroidBlePermissions();
      try {
        // A connect may never settle. After the limit it counts as failed, with the text on the
        // likely causes.
        await inTime(transport.connect(printer), CONNECT_LIMIT_MS, LATE_TEXT);
        change(deviceId, { status: 'connected', lastError: null });
        return true;
      } catch (error) {
        change(deviceId, { status: 'disconnected', lastError: failureText(error) });
        return false;
      }
    },

    async disconnect(printer: ThermalPrinter) {
      const transport = await getThermalTransport();
      try {
        await transport?.disconnect(printer);
      } finally {
        // Runs even if the transport fails to disconnect; the error still reaches the caller.
        change(printer.deviceId, { status: 'disconnected' });
      }
    },
  };
}

/**
 * Prefers to ask the printer itself, where the transport can. A question that fails counts as not
 * connected.
 */
async function askTransport(transport: ThermalTransport, printer: ThermalPrinter) {
  if (!transport.isConnectedLive) return transport.isConnected(printer);
  return transport.isConnectedLive(printer).catch(() => false);
}
