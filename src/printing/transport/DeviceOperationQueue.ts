import { inTime } from './inTime';
import { PrintTransportError } from './PrintTransportError';

const MAX_PENDING = 20;

export const LATE_TEXT =
  'La impresora no respondió a tiempo. Suele estar apagada, fuera de alcance o tomada por otro equipo. Revisá si el ticket salió parcialmente.';
const STALE_TEXT =
  'Impresión detenida por un fallo anterior. Revisá qué salió en papel antes de reintentar.';

type Operation<T> = (signal: AbortSignal) => Promise<T>;
type Line = { tail: Promise<unknown>; pending: number; failures: number };

/**
 * One operation at a time on each printer, in the order of the calls. A failure also fails what waits
 * behind it, which would print after half a ticket; what is asked for afterwards runs.
 */
export class DeviceOperationQueue {
  private readonly lines = new Map<string, Line>();

  constructor(private readonly maxPending = MAX_PENDING) {}

  /** The time runs from the start of the operation, whose signal is cancelled when it is over. */
  async run<T>(deviceId: string, operation: Operation<T>, timeoutMs: number): Promise<T> {
    const line = this.lines.get(deviceId) ?? { tail: Promise.resolve(), pending: 0, failures: 0 };
    if (line.pending >= this.maxPending) {
      throw new PrintTransportError(
        `La cola de esta impresora está llena (${this.maxPending} operaciones). Revisá los pendientes antes de reintentar.`,
      );
    }
    this.lines.set(deviceId, line);
    line.pending += 1;
    const failuresBefore = line.failures;
    const outcome = line.tail.then(async () => {
      if (line.failures > failuresBefore) throw new PrintTransportError(STALE_TEXT);
      try {
        return await runWithin(operation, timeoutMs);
      } catch (error) {
        line.failures += 1;
        throw error;
      }
    });
    const leave = () => {
      line.pending -= 1;
      if (line.pending === 0) this.lines.delete(deviceId);
    };
    line.tail = outcome.then(leave, leave);
    return outcome;
  }
}

async function runWithin<T>(operation: Operation<T>, timeoutMs: number) {
  const controller = new AbortController();
  try {
    return await inTime(operation(controller.signal), timeoutMs, LATE_TEXT);
  } finally {
    controller.abort();
  }
}
