/*
 * Picks the way to the printers: the desktop bridge where there is one, otherwise a Bluetooth
 * client on the device itself. A bridge without `invoke` is an error and not a reason to try the
 * client. Failures of either way carry a text for people.
 */
import { bluetooth } from '@/platform/bluetooth';
import { runtime } from '@/platform/runtime';
import type { DesktopBridge } from '@/platform/runtime/types';
import { createDesktopBleThermalTransport } from './createDesktopBleThermalTransport';
import { failureText, PrintTransportError } from './PrintTransportError';
import type { ThermalTransport } from './ThermalTransport';

export async function createThermalTransport(): Promise<ThermalTransport> {
  const bridge = runtime.desktopBridge();
  if (bridge) {
    // Shells are updated on their own.
    if (!(bridge as Partial<DesktopBridge>).invoke) {
      throw new PrintTransportError(
        'El puente Bluetooth de KovaPOS Desktop no respondió (no toma comandos).',
      );
    }
    return createDesktopBleThermalTransport(bridge);
  }
  const client = await bluetooth.createClient().catch((error) => {
    throw new PrintTransportError(
      `El módulo Bluetooth no está disponible en esta build (${failureText(error)}). En desarrollo, reinicia el servidor con la caché limpia; la app de vista previa no trae Bluetooth.`,
    );
  });
  // Loaded only once a client exists, so a desktop shell or a device without Bluetooth never loads
  // this transport.
  const { createBleThermalTransport } = await import('./createBleThermalTransport');
  return createBleThermalTransport(client);
}
