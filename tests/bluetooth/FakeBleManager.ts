/*
 * Simulates a Bluetooth library in memory, with printers that can be off, taken, slow or lose
 * their link. The radio, the printers and the queue of connections are static, so every manager
 * shares them and reset() has to put them back between tests. Connecting starts a new list of
 * bytes on the printer, writes are decoded and added to that list, and a broken link tells the
 * listeners and makes further writes fail until the next connection.
 */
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
  /** Another device has it. */
  isTaken = false;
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
  /** How long it takes over each chunk. */
  chunkMs = 0;
  /** The link breaks when so many bytes have arrived. */
  breaksAfter = Number.POSITIVE_INFINITY;
  /**
   * Set only while an attempt to connect is pending, so it also serves as the sign that there is
   * one.
   */
  giveUp: (() => void) | null = null;
  isConnected = false;
  /** Android notices the end of a connection only when it isn't making another one. */
  seemsConnected = false;
  onDisconnected = new Set<() => void>();

  constructor(readonly id: string) {}

  get lastReceived() {
    return this.connections.at(-1) ?? [];
  }

  /**
   * The link is gone at once, but seemsConnected follows only when the queue of connections has
   * settled. It then takes over isConnected as it is by that time, so a printer that has
   * reconnected meanwhile still seems connected.
   */
  breakLink() {
    this.isConnected = false;
    void FakeBleManager.connecting.then(() => {
      this.seemsConnected = this.isConnected;
    });
    // A copy, because a set also visits what is added to it during the loop: a listener that
    // subscribes again would be called for the same break.
    for (const listener of [...this.onDisconnected]) listener();
  }

  async take(text: string) {
    if (this.chunkMs) await new Promise((resolve) => setTimeout(resolve, this.chunkMs));
    // Checked after the delay, so that a chunk fails if the link broke while the printer was busy
    // with it.
    if (!this.isConnected) throw new Error('not connected');
    const chunk = Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
    // Measured before the cut, so a test can tell that a chunk was too long.
    this.longestChunk = Math.max(this.longestChunk, chunk.length);
    const received = this.lastReceived;
    // With an mtu of 185, the first 182 bytes arrive and the rest is lost without an error.
    for (const byte of chunk.subarray(0, this.mtu - ATT_HEADER)) received.push(byte);
    // Counted for the present connection, and only after the whole chunk: with a limit of 100, a
    // chunk of 150 bytes arrives in full before the link breaks. The limit is then lifted, so that
    // the next connection holds.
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
  /** Android makes one connection after the other, and goes on until somebody gives up. */
  static connecting: Promise<unknown> = Promise.resolve();

  static reset(...printers: FakePrinter[]) {
    FakeBleManager.printers = printers;
    FakeBleManager.radio = 'PoweredOn';
    FakeBleManager.known = new Set();
    FakeBleManager.connecting = Promise.resolve();
  }

  state = async () => FakeBleManager.radio;

  /**
   * Reports once, after a second, the state the radio has by then.
   */
  onStateChange(listener: (state: string) => void) {
    const timer = setTimeout(() => listener(FakeBleManager.radio), 1000);
    return { remove: () => clearTimeout(timer) };
  }

  async startDeviceScan(_services: null, _options: object, listener: ScanListener) {
    for (const { id, isOn, isHeard } of FakeBleManager.printers) {
      if (!isOn || !isHeard) continue;
      // devices() answers only with ids that a scan has found since the last reset.
      FakeBleManager.known.add(id);
      listener(null, { id, name: `Printer ${id}` });
    }
  }

  stopDeviceScan = async () => undefined;

  devices = async (ids: string[]) => ids.filter((id) => FakeBleManager.known.has(id));

  isDeviceConnected = async (id: string) => printerOf(id).seemsConnected;

  async connectToDevice(id: string, { timeout }: { timeout?: number } = {}) {
    const printer = printerOf(id);
    if (printer.giveUp) throw new Error('already connecting');
    if (printer.seemsConnected) await this.cancelDeviceConnection(id);
    // The executor runs at once, so giveUp is set before the timer below takes it.
    const givenUp = new Promise<never>((_resolve, reject) => {
      printer.giveUp = () => reject(new Error('cancelled'));
    });
    // The time also runs while others are connecting.
    const timer = timeout && setTimeout(printer.giveUp ?? (() => {}), timeout);
    // Whether the printer can be reached is decided when its turn comes, not when it is asked for.
    // One that is off or taken then waits for givenUp: without a timeout or a cancellation it
    // stays pending and holds up those behind it.
    const turn = FakeBleManager.connecting.then(() =>
      printer.isOn && !printer.isTaken ? undefined : givenUp,
    );
    // Giving up also ends an attempt whose turn has not come yet.
    const attempt = Promise.race([turn, givenUp]);
    // The queue goes on after a failure; the caller still gets the error from attempt.
    FakeBleManager.connecting = attempt.catch(() => undefined);
    try {
      await attempt;
    } finally {
      clearTimeout(timer);
      printer.giveUp = null;
    }
    printer.isConnected = true;
    printer.seemsConnected = true;
    printer.connections.push([]);
  }

  /**
   * Ends a pending attempt if there is one, otherwise the live link; with neither, it rejects.
   */
  async cancelDeviceConnection(id: string) {
    const printer = printerOf(id);
    if (printer.giveUp) printer.giveUp();
    else if (printer.isConnected) printer.breakLink();
    else throw new Error('not connected');
  }

  onDeviceDisconnected(id: string, listener: () => void) {
    const { onDisconnected } = printerOf(id);
    onDisconnected.add(listener);
    return { remove: () => onDisconnected.delete(listener) };
  }

  async discoverAllServicesAndCharacteristicsForDevice(id: string) {
    if (!printerOf(id).isConnected) throw new Error('not connected');
  }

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

  /**
   * Fields are set in order, so this one has to stay below the one it reads.
   */
  writeCharacteristicWithResponseForDevice = this.writeCharacteristicWithoutResponseForDevice;
}

/**
 * An unknown id rejects in the async methods, but throws right away in onDeviceDisconnected.
 */
function printerOf(id: string) {
  const printer = FakeBleManager.printers.find((candidate) => candidate.id === id);
  if (!printer) throw new Error('malformed address');
  return printer;
}
