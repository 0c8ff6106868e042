import type { DesktopBridge } from '@/platform/runtime/types';
import { foundPrinter } from './foundPrinter';
import type { ThermalTransport } from './ThermalTransport';

/** The desktop shell does the work: connecting, pacing and giving up are its business. */
export function createDesktopBleThermalTransport(bridge: DesktopBridge): ThermalTransport {
  const connected = new Set<string>();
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
      await bridge.invoke('ble_connect', { id });
      note(id, true);
    },
    async write({ deviceId: id }, bytes) {
      await bridge.invoke('ble_write', { id, bytes: Array.from(bytes) });
      note(id, true);
    },
    async disconnect({ deviceId: id }) {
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
