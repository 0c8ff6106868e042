import type { BluetoothClient } from '@/platform/bluetooth/types';
import type { PrinterSearch } from './createPrinterSearch';
import { stopIfCancelled } from './stopIfCancelled';

const ATTEMPTS = 3;
const UNHEARD_CONNECT_MS = 4000;

type Radio = { client: BluetoothClient; search: PrinterSearch };

/** Looks out for the printer where the system doesn't know it, and after a first failure. */
export async function connectToPrinter(
  { client, search }: Radio,
  deviceId: string,
  signal: AbortSignal,
): Promise<void> {
  let isHeard = await client.isKnown(deviceId).catch(() => false);
  for (let attempt = 1; ; attempt++) {
    const silence = isHeard ? null : await reasonOfSilence(search, deviceId);
    stopIfCancelled(signal);
    try {
      // While the screen is off Android reports no devices, although they can be reached.
      return await client.connect(deviceId, silence ? UNHEARD_CONNECT_MS : undefined);
    } catch (error) {
      if (silence) throw silence;
      if (attempt === ATTEMPTS || signal.aborted) throw error;
      await client.disconnect(deviceId).catch(() => undefined);
      isHeard = attempt > 1;
    }
  }
}

const reasonOfSilence = (search: PrinterSearch, deviceId: string): Promise<unknown> =>
  search.findOne(deviceId).then(
    () => null,
    (error) => error,
  );
