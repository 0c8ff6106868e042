/*
 * Chooses where a printer takes its data. Known pairs of service and characteristic are tried
 * first, then the device's services in their own order; in both rounds only writable
 * characteristics count.
 */
import type {
  BluetoothCharacteristic,
  BluetoothClient,
  WriteTarget,
} from '@/platform/bluetooth/types';

/** Where the usual makes of printers take data, the best first. */
const KNOWN_TARGETS = [
  ['000018f0-0000-1000-8000-00805f9b34fb', '00002af1-0000-1000-8000-00805f9b34fb'],
  ['0000ff00-0000-1000-8000-00805f9b34fb', '0000ff02-0000-1000-8000-00805f9b34fb'],
  ['49535343-fe7d-4ae5-8fa9-9fafd205e455', '49535343-8841-43f4-a8d4-ecbe34729bb3'],
] as const;

type Client = Pick<BluetoothClient, 'characteristics'>;

/** Null for a device that takes no data at all. */
export async function findWriteTarget(
  client: Client,
  deviceId: string,
  services: readonly string[],
): Promise<WriteTarget | null> {
  const optionsOf = async (service: string) =>
    (await client.characteristics(deviceId, service)).filter(isWritable);

  // The outer loop runs over the known pairs, so their rank decides and not the device's order. A
  // known service whose characteristic is missing or takes no writes leads on to the next pair.
  for (const [knownService, knownCharacteristic] of KNOWN_TARGETS) {
    const service = services.find((uuid) => uuid.toLowerCase() === knownService);
    if (!service) continue;
    const known = (await optionsOf(service)).find(
      ({ uuid }) => uuid.toLowerCase() === knownCharacteristic,
    );
    if (known) return targetOf(service, known);
  }
  for (const service of services) {
    const options = await optionsOf(service);
    // Within one service, writing without an answer wins: of `a` with and `b` without, `b` is
    // taken. A later service is not considered for it.
    const best = options.find((option) => option.isWritableWithoutResponse) ?? options[0];
    if (best) return targetOf(service, best);
  }
  return null;
}

const isWritable = (characteristic: BluetoothCharacteristic) =>
  characteristic.isWritableWithoutResponse || characteristic.isWritableWithResponse;

const targetOf = (service: string, characteristic: BluetoothCharacteristic): WriteTarget => ({
  service,
  characteristic: characteristic.uuid,
  withResponse: !characteristic.isWritableWithoutResponse,
});
