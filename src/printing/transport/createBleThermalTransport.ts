/*
 * Drives printers through a Bluetooth client. Connecting, writing and disconnecting pass through
 * `run`, which queues them under the printer's address and hangs up when an operation fails or is
 * aborted. `prepare` returns the remembered link while the client still reports the device as
 * connected, and otherwise builds a new one; writing calls it too, so a ticket needs no earlier
 * `connect`. `links` holds finished connections, while `called` also holds those under way, so
 * that `disconnectAll` reaches both.
 */
import type { BluetoothClient, WriteTarget } from '@/platform/bluetooth/types';
import { connectToPrinter } from './connectToPrinter';
import { createPrinterSearch } from './createPrinterSearch';
import { DeviceOperationQueue } from './DeviceOperationQueue';
import { findWriteTarget } from './findWriteTarget';
import { inTime } from './inTime';
import { failEarly } from './mayBeOnPaper';
import { PrintTransportError } from './PrintTransportError';
import { stopIfCancelled } from './stopIfCancelled';
import type { ThermalPrinter } from './ThermalPrinter';
import type { ThermalTransport } from './ThermalTransport';
import { waitForBluetooth } from './waitForBluetooth';
import { thermalTicketTimeout, writeThermalBytes } from './writeThermalBytes';

const CONNECTION_LIMIT_MS = 12_000;
const CHUNK_LIMIT_MS = 8000;
const WANTED_MTU = 512;
const SMALLEST_MTU = 23;
const MTU_OVERHEAD = 3;
const MAX_CHUNK_BYTES = 500;

/** A connected printer and how it takes data. */
type Link = { target: WriteTarget; chunkSize: number; stopListening: () => void };

type Operation = (signal: AbortSignal) => Promise<void>;

export function createBleThermalTransport(client: BluetoothClient): ThermalTransport {
  const queue = new DeviceOperationQueue();
  const search = createPrinterSearch(client);
  const radio = { client, search };
  const links = new Map<string, Link>();
  /** The printers that are connected, or are being connected. */
  const called = new Set<string>();

  const isReachable = (deviceId: string) => client.isConnected(deviceId).catch(() => false);

  // Drops only what is remembered; the connection itself stays. The listener has to go with the
  // link, or a disconnect heard by the old one would remove a newer link.
  function forget(deviceId: string) {
    links.get(deviceId)?.stopListening();
    links.delete(deviceId);
  }

  // Forgets first, without waiting, so `isConnected` is false before the client has answered. A
  // failed disconnect is swallowed.
  async function hangUp(deviceId: string) {
    forget(deviceId);
    called.delete(deviceId);
    await client.disconnect(deviceId).catch(() => undefined);
  }

  /** After a failure the next operation starts from a fresh connection. */
  function run(printer: ThermalPrinter, operation: Operation, timeoutMs: number) {
    const deviceId = addressOf(printer);
    return queue.run(
      deviceId,
      async (signal) => {
        // Hangs up the moment the signal aborts, because the operation may be stuck in a client
        // call and never reach its own `catch`.
        const giveUp = () => void hangUp(deviceId);
        signal.addEventListener('abort', giveUp);
        try {
          await operation(signal);
        } catch (error) {
          // After an abort `giveUp` has hung up already. Doing it again here, perhaps much later,
          // could cut a connection that a following operation has opened.
          if (!signal.aborted) await hangUp(deviceId);
          throw error;
        } finally {
          signal.removeEventListener('abort', giveUp);
        }
      },
      timeoutMs,
    );
  }

  async function prepare(printer: ThermalPrinter, signal: AbortSignal): Promise<Link> {
    const deviceId = addressOf(printer);
    const known = links.get(deviceId);
    if (known && (await isReachable(deviceId))) return known;
    forget(deviceId);
    await waitForBluetooth(client);
    // Noted before the attempt, so that `disconnectAll` also ends a connection that is only half
    // made.
    called.add(deviceId);
    await connectToPrinter(radio, deviceId, signal);
    const services = await client.discoverServices(deviceId);
    const chunkSize = await agreeOnChunkSize(client, deviceId);
    const target = ownTarget(printer) ?? (await findWriteTarget(client, deviceId, services));
    // An abort has already made `hangUp` forget this printer; a link stored after that would count
    // as connected again.
    stopIfCancelled(signal);
    if (!target) {
      throw new PrintTransportError(
        'No se encontró una característica de escritura. ¿Es una impresora ESC/POS?',
      );
    }
    const stopListening = client.onDisconnected(deviceId, () => forget(deviceId));
    const link = { target, chunkSize, stopListening };
    links.set(deviceId, link);
    return link;
  }

  return {
    isConnected: (printer) => links.has(addressOf(printer)),
    async isConnectedLive(printer) {
      const deviceId = addressOf(printer);
      if (!links.has(deviceId)) return false;
      const isLive = await isReachable(deviceId);
      if (!isLive) forget(deviceId);
      return isLive;
    },
    connect: (printer) =>
      run(printer, async (signal) => void (await prepare(printer, signal)), CONNECTION_LIMIT_MS),
    write: (printer, ticket) => {
      // A copy, so that changes to the caller's array while the ticket waits its turn don't reach
      // the paper.
      const bytes = Uint8Array.from(ticket);
      let hasBegun = false;
      const print: Operation = async (signal) => {
        const { target, chunkSize } = await prepare(printer, signal);
        const send = (chunk: Uint8Array) =>
          inTime(
            client.write(addressOf(printer), target, chunk),
            CHUNK_LIMIT_MS,
            'La impresora dejó de aceptar datos a mitad del ticket.',
          );
        stopIfCancelled(signal);
        // Set before the first chunk goes out, because a write that fails may still have reached
        // the printer. Only failures before this point are marked by `failEarly` as certainly not
        // printed.
        hasBegun = true;
        await writeThermalBytes(bytes, { chunkSize, send, signal });
      };
      return run(printer, print, thermalTicketTimeout(bytes.length)).catch((error) => {
        if (hasBegun) throw error;
        return failEarly(error);
      });
    },
    disconnect: (printer) => run(printer, () => hangUp(addressOf(printer)), CONNECTION_LIMIT_MS),
    async disconnectAll() {
      // Goes through the queue under the same addresses as the other operations. `allSettled`
      // waits for every printer, even when one of them fails.
      const endings = [...called].map((deviceId) =>
        queue.run(deviceId, () => hangUp(deviceId), CONNECTION_LIMIT_MS),
      );
      await Promise.allSettled(endings);
    },
    scan: search.findAll,
    stopScan: search.stop,
  };
}

/** Android knows addresses in capitals only; people type them in their own way. */
const addressOf = ({ deviceId }: ThermalPrinter) => deviceId.toUpperCase();

async function agreeOnChunkSize(client: BluetoothClient, deviceId: string) {
  const mtu = await client.requestMtu(deviceId, WANTED_MTU).catch(() => SMALLEST_MTU);
  // Android cuts off what is longer without saying so.
  const usable = Number.isFinite(mtu) ? Math.max(mtu, SMALLEST_MTU) : SMALLEST_MTU;
  // An MTU of 512 leaves 509 bytes, capped to 500; 185 leaves 182; a refused request counts as 23
  // and leaves 20, the smallest chunk that `thermalTicketTimeout` reckons with.
  return Math.min(usable - MTU_OVERHEAD, MAX_CHUNK_BYTES);
}

/** What somebody typed for a printer that doesn't describe itself. */
const ownTarget = ({ serviceUUID, characteristicUUID }: ThermalPrinter): WriteTarget | null =>
  serviceUUID && characteristicUUID
    ? { service: serviceUUID, characteristic: characteristicUUID, withResponse: false }
    : null;
