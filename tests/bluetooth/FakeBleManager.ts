import type { BluetoothCharacteristic } from '@/platform/bluetooth/types';

const ATT_HEADER = 3;

type ScanListener = (error: Error | null, device: { id: string; name: string } | null) => void;

const characteristic = (uuid: string, ways: 'both' | 'response'): BluetoothCharacteristic => ({
  uuid,
  isWritableWithResponse: true,
  isWritableWithoutResponse: ways === 'both',
});

/** A printer in range, as Android would show it: what is longer than the link allows is cut off. */
export class FakePrinter {
  mtu = 185;
  isOn = true;
  /** False while the screen is off. */
  isHeard = true;
  services: Record<string, BluetoothCharacteristic[]> = {
    '000018F0-0000-1000-8000-00805F9B34FB': [
      characteristic('00002AF1-0000-1000-8000-00805F9B34FB', 'both'),
    ],
  };
  /** What arrived over each connection. */
  connections: number[][] = [];
  longestChunk = 0;
  /** The link breaks when so many bytes have arrived. */
  breaksAfter = Number.POSITIVE_INFINITY;
  /** Connecting to it goes on until somebody gives up. */
  isStuck = false;
  giveUp: (() => void) | null = null;
  isConnected = false;
  onDisconnected = new Set<() => void>();

  constructor(readonly id: string) {}

  get lastReceived() {
    return this.connections.at(-1) ?? [];
  }

  breakLink() {
    this.isConnected = false;
    for (const listener of [...this.onDisconnected]) listener();
  }

  take(text: string) {
    if (!this.isConnected) throw new Error('not connected');
    const chunk = Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
    this.longestChunk = Math.max(this.longestChunk, chunk.length);
    const received = this.lastReceived;
    for (const byte of chunk.subarray(0, this.mtu - ATT_HEADER)) received.push(byte);
    if (received.length < this.breaksAfter) return;
    this.breaksAfter = Number.POSITIVE_INFINITY;
    this.breakLink();
    throw new Error('link lost');
  }
}

/** Stands in for the Bluetooth library: the radio and the printers around it. */
export class FakeBleManager {
  static printers: FakePrinter[] = [];
  static radio = 'PoweredOn';
  static known = new Set<string>();

  static reset(...printers: FakePrinter[]) {
    FakeBleManager.printers = printers;
    FakeBleManager.radio = 'PoweredOn';
    FakeBleManager.known = new Set();
  }

  state = async () => FakeBleManager.radio;

  onStateChange(listener: (state: string) => void) {
    const timer = setTimeout(() => listener(FakeBleManager.radio), 1000);
    return { remove: () => clearTimeout(timer) };
  }

  async startDeviceScan(_services: null, _options: object, listener: ScanListener) {
    for (const { id, isOn, isHeard } of FakeBleManager.printers) {
      if (!isOn || !isHeard) continue;
      FakeBleManager.known.add(id);
      listener(null, { id, name: `Printer ${id}` });
    }
  }

  stopDeviceScan = async () => undefined;

  devices = async (ids: string[]) => ids.filter((id) => FakeBleManager.known.has(id));

  isDeviceConnected = async (id: string) => printerOf(id).isConnected;

  async connectToDevice(id: string) {
    const printer = printerOf(id);
    if (printer.giveUp) throw new Error('already connecting');
    if (printer.isStuck) {
      await new Promise((_resolve, reject) => {
        printer.giveUp = () => reject(new Error('cancelled'));
      });
    }
    if (!printer.isOn) throw new Error('no answer');
    printer.isConnected = true;
    printer.connections.push([]);
  }

  async cancelDeviceConnection(id: string) {
    const printer = printerOf(id);
    printer.giveUp?.();
    printer.giveUp = null;
    if (printer.isConnected) printer.breakLink();
  }

  onDeviceDisconnected(id: string, listener: () => void) {
    const { onDisconnected } = printerOf(id);
    onDisconnected.add(listener);
    return { remove: () => onDisconnected.delete(listener) };
  }

  discoverAllServicesAndCharacteristicsForDevice = async () => undefined;

  servicesForDevice = async (id: string) =>
    Object.keys(printerOf(id).services).map((uuid) => ({ uuid }));

  characteristicsForDevice = async (id: string, service: string) => printerOf(id).services[service];

  async requestMTUForDevice(id: string, wanted: number) {
    const { mtu } = printerOf(id);
    if (mtu === 23) throw new Error('refused');
    return { mtu: Math.min(mtu, wanted) };
  }

  writeCharacteristicWithoutResponseForDevice = async (
    id: string,
    _service: string,
    _characteristic: string,
    text: string,
  ) => printerOf(id).take(text);

  writeCharacteristicWithResponseForDevice = this.writeCharacteristicWithoutResponseForDevice;
}

function printerOf(id: string) {
  const printer = FakeBleManager.printers.find((candidate) => candidate.id === id);
  if (!printer) throw new Error('malformed address');
  return printer;
}
