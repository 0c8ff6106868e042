import type { BluetoothClient } from '@/platform/bluetooth/types';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import type { PrinterSearch } from './createPrinterSearch';
import { stopIfCancelled } from './stopIfCancelled';

const ATTEMPTS = 3;

/** Short enough for the others, who wait, and to find out in time that a printer isn't there. */
const CONNECT_MS = 4000;
const UNHEARD_CONNECT_MS = 2500;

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
    try {
      return await oneAfterAnother('printer-connection', async () => {
        stopIfCancelled(signal);
        // While the screen is off Android reports no devices, although they can be reached.
        await client.connect(deviceId, silence ? UNHEARD_CONNECT_MS : CONNECT_MS);
      });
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
