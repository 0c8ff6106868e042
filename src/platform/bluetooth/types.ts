export type BluetoothState = 'on' | 'off' | 'unauthorized' | 'unsupported' | 'starting';

type BluetoothDevice = { id: string; name: string | null };

export type BluetoothCharacteristic = {
  uuid: string;
  isWritableWithResponse: boolean;
  isWritableWithoutResponse: boolean;
};

/** Where a device takes data. */
export type WriteTarget = { service: string; characteristic: string; withResponse: boolean };

/**
 * Up to Android 11 a scan needs the device's location to be on. Every Android refuses the sixth scan
 * within half a minute.
 */
export type ScanProblem = 'location-off' | 'not-now' | 'refused';

type Unsubscribe = () => void;

/** The device's own Bluetooth LE radio. Devices are named by their address. */
export type BluetoothClient = {
  /** "unauthorized" where the person has not allowed the app to use it. */
  state: () => Promise<BluetoothState>;
  /** Reports the present state, too. */
  onState: (listener: (state: BluetoothState) => void) => Unsubscribe;
  /** Resolves once the scan runs; a device is reported each time it is heard. */
  startScan: (
    onDevice: (device: BluetoothDevice) => void,
    onError: (problem: ScanProblem) => void,
  ) => Promise<void>;
  stopScan: () => Promise<void>;
  /** Whether a scan has heard the device since the app started. */
  isKnown: (deviceId: string) => Promise<boolean>;
  isConnected: (deviceId: string) => Promise<boolean>;
  /**
   * Android makes one connection after the other. The time also runs while another one is made, so
   * callers take turns.
   */
  connect: (deviceId: string, timeoutMs: number) => Promise<void>;
  /** Ends a connection, or the attempt at one. */
  disconnect: (deviceId: string) => Promise<void>;
  onDisconnected: (deviceId: string, listener: () => void) => Unsubscribe;
  /** Reads what the connected device offers, and answers the ids of its services. */
  discoverServices: (deviceId: string) => Promise<string[]>;
  characteristics: (deviceId: string, service: string) => Promise<BluetoothCharacteristic[]>;
  /** Answers the size that was agreed on. */
  requestMtu: (deviceId: string, mtu: number) => Promise<number>;
  /** Resolves when the link takes more. */
  write: (deviceId: string, target: WriteTarget, bytes: Uint8Array) => Promise<void>;
};

export type BluetoothService = {
  /** Rejects where the app has no Bluetooth of its own. */
  createClient: () => Promise<BluetoothClient>;
};
