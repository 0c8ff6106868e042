import type { BluetoothClient } from '@/platform/bluetooth/types';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { foundPrinter } from './foundPrinter';
import { inTime } from './inTime';
import { PrintTransportError } from './PrintTransportError';
import { pause } from './pause';
import type { FoundPrinter } from './ThermalTransport';
import { waitForBluetooth } from './waitForBluetooth';

const SEARCH_LIMIT_MS = 20_000;
const SINGLE_SEARCH_MS = 5000;

/** The radio has one scan, so searches wait for one another. */
const afterTheLast = (search: () => Promise<void>) =>
  oneAfterAnother('printer-search', () =>
    inTime(search(), SEARCH_LIMIT_MS, 'El escaneo de Bluetooth no terminó a tiempo.'),
  );

export function createPrinterSearch(client: BluetoothClient) {
  const stop = () => client.stopScan().catch(() => undefined);

  return {
    stop: () => void stop(),

    /** Reports a printer each time it is heard. */
    async findAll(onFound: (found: FoundPrinter) => void, durationMs: number) {
      await waitForBluetooth(client);
      await afterTheLast(async () => {
        await stop();
        try {
          await client.startScan(
            ({ id, name }) => name && onFound(foundPrinter(id, name)),
            () => undefined,
          );
        } catch {
          return;
        }
        await pause(durationMs);
        await stop();
      });
    },

    /** Resolves when the printer is heard, and rejects with the reason when it is not. */
    findOne: (deviceId: string) =>
      afterTheLast(async () => {
        await stop();
        const heard = new Promise<void>((resolve, reject) => {
          const fail = (text: string) => () => reject(new PrintTransportError(text));
          client
            .startScan(
              ({ id }) => id === deviceId && resolve(),
              fail('No se pudo buscar la impresora. Revisá que el Bluetooth esté encendido.'),
            )
            .catch(fail('No se pudo iniciar la búsqueda de la impresora.'));
        });
        const missingText =
          'No se encontró la impresora emparejada. Revisá que esté encendida y cerca.';
        await inTime(heard, SINGLE_SEARCH_MS, missingText).finally(stop);
      }),
  };
}

export type PrinterSearch = ReturnType<typeof createPrinterSearch>;
