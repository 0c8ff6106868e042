import { bluetooth } from '@/platform/bluetooth';
import { runtime } from '@/platform/runtime';
import { createDesktopBleThermalTransport } from './createDesktopBleThermalTransport';
import { failureText, PrintTransportError } from './PrintTransportError';
import type { ThermalTransport } from './ThermalTransport';

export async function createThermalTransport(): Promise<ThermalTransport> {
  const bridge = runtime.desktopBridge();
  if (bridge) return createDesktopBleThermalTransport(bridge);
  const client = await bluetooth.createClient().catch((error) => {
    throw new PrintTransportError(
      `El módulo Bluetooth no está disponible en esta build (${failureText(error)}). En desarrollo, reinicia el servidor con la caché limpia; la app de vista previa no trae Bluetooth.`,
    );
  });
  const { createBleThermalTransport } = await import('./createBleThermalTransport');
  return createBleThermalTransport(client);
}
