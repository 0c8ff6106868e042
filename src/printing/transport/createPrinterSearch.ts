/*
 * Listens for printers over the client's one scan. `findAll` reports named devices for a given
 * time, `findOne` ends as soon as one address is heard, and both take turns through
 * `afterTheLast`, so neither cuts off the other's scan. `stop` reaches `findAll` alone, through
 * the shared `givingUp` controller, which it replaces so that later searches start with a fresh
 * signal.
 */
import type { BluetoothClient, ScanProblem } from '@/platform/bluetooth/types';
import { oneAfterAnother } from '@/platform/keyValueStore/oneAfterAnother';
import { foundPrinter } from './foundPrinter';
import { inTime } from './inTime';
import { PrintTransportError } from './PrintTransportError';
import { pause } from './pause';
import type { FoundPrinter } from './ThermalTransport';
import { waitForBluetooth } from './waitForBluetooth';

/**
 * Must stay above the time given to `findAll`: a longer search would be rejected as late.
 */
const SEARCH_LIMIT_MS = 20_000;
const SINGLE_SEARCH_MS = 5000;

/** The radio has one scan, so searches wait for one another. */
const afterTheLast = (search: () => Promise<void>) =>
  oneAfterAnother('printer-search', () =>
    inTime(search(), SEARCH_LIMIT_MS, 'El escaneo de Bluetooth no terminó a tiempo.'),
  );

const REFUSALS: Record<ScanProblem, string> = {
  'location-off':
    'La ubicación del teléfono está apagada, y este Android la necesita para buscar impresoras. Encendela e intentá de nuevo.',
  'not-now': 'El teléfono no puede buscar ahora. Esperá medio minuto e intentá de nuevo.',
  refused: 'No se pudo buscar la impresora. Revisá que el Bluetooth esté encendido.',
};

const refusal = (problem: ScanProblem) => new PrintTransportError(REFUSALS[problem]);

export function createPrinterSearch(client: BluetoothClient) {
  const stopRadio = () => client.stopScan().catch(() => undefined);
  let givingUp = new AbortController();

  return {
    /** Ends what findAll runs or waits for. A connection goes on looking for its printer. */
    stop() {
      givingUp.abort();
      givingUp = new AbortController();
    },

    /** Reports a printer each time it is heard. */
    async findAll(onFound: (found: FoundPrinter) => void, durationMs: number) {
      // Taken before the first wait. Read any later, it could belong to the controller that `stop`
      // has just put in place, and the search would miss that it was given up.
      const { signal } = givingUp;
      await waitForBluetooth(client);
      await afterTheLast(async () => {
        // A search that ran into its time limit may have left its scan running, since `inTime`
        // ends only the wait.
        await stopRadio();
        // A listener added to a signal that has already aborted is never called, so this case
        // needs its own check.
        if (signal.aborted) return;
        const listening = new Promise<void>((resolve, reject) => {
          signal.addEventListener('abort', () => resolve());
          client
            .startScan(
              ({ id, name }) => name && onFound(foundPrinter(id, name)),
              (problem) => reject(refusal(problem)),
            )
            .catch(() => reject(refusal('refused')));
          void pause(durationMs).then(resolve);
        });
        await listening.finally(stopRadio);
      });
    },

    /** Resolves when the printer is heard, and rejects with the reason when it is not. */
    findOne: (deviceId: string) =>
      afterTheLast(async () => {
        // Bluetooth is not waited for here; `prepare` has done that before it connects.
        await stopRadio();
        const heard = new Promise<void>((resolve, reject) => {
          client
            .startScan(
              ({ id }) => id === deviceId && resolve(),
              (problem) => reject(refusal(problem)),
            )
            .catch(() =>
              reject(new PrintTransportError('No se pudo iniciar la búsqueda de la impresora.')),
            );
        });
        const missingText =
          'No se encontró la impresora emparejada. Revisá que esté encendida y cerca.';
        await inTime(heard, SINGLE_SEARCH_MS, missingText).finally(stopRadio);
      }),
  };
}

export type PrinterSearch = ReturnType<typeof createPrinterSearch>;
