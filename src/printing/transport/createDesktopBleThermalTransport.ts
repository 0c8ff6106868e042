import type { DesktopBridge } from '@/platform/runtime/types';
import { LATE_TEXT } from './DeviceOperationQueue';
import { foundPrinter } from './foundPrinter';
import { inTime } from './inTime';
import type { ThermalTransport } from './ThermalTransport';
import { thermalTicketTimeout } from './writeThermalBytes';

const CONNECTION_LIMIT_MS = 30_000;

/**
 * The desktop shell does the work: connecting, pacing and giving up are its business. Only where it never answers,
 * people have to hear that the kitchen waits for a ticket.
 */
export function createDesktopBleThermalTransport(bridge: DesktopBridge): ThermalTransport {
  const connected = new Set<string>();
  /** The last one of each printer, which comes out whole before the printer is let go of. */
  const papers = new Map<string, Promise<unknown>>();
  const note = (id: string, isConnected: boolean) =>
    isConnected ? connected.add(id) : connected.delete(id);

  return {
    isConnected: ({ deviceId }) => connected.has(deviceId),
    async isConnectedLive({ deviceId: id }) {
      const isLive = (await bridge.invoke('ble_is_connected', { id }).catch(() => false)) === true;
      note(id, isLive);
      return isLive;
    },
    async connect({ deviceId: id }) {
      await inTime(bridge.invoke('ble_connect', { id }), CONNECTION_LIMIT_MS, LATE_TEXT);
      note(id, true);
    },
    async write({ deviceId: id }, bytes) {
      const writing = bridge.invoke('ble_write', { id, bytes: Array.from(bytes) });
      const paper = inTime(writing, thermalTicketTimeout(bytes.length), LATE_TEXT);
      papers.set(id, paper);
      await paper;
      note(id, true);
    },
    async disconnect({ deviceId: id }) {
      await papers.get(id)?.catch(() => undefined);
      note(id, false);
      await bridge.invoke('ble_disconnect', { id }).catch(() => undefined);
    },
    async scan(onFound, durationMs) {
      const secs = Math.max(1, Math.round(durationMs / 1000));
      const found = (await bridge.invoke('ble_scan', { secs })) as { id: string; name: string }[];
      for (const { id, name } of found) onFound(foundPrinter(id, name));
    },
    stopScan: () => undefined,
  };
}
