/*
 * Wraps the Bluetooth library in a client that takes device addresses and plain values. The
 * library is imported for its types only at first and loaded when a client is created; all methods
 * of that client share one manager. Library states and scan errors are translated through tables,
 * with a fallback for those that have no entry. A device must be connected and its services
 * discovered before characteristics are read or written.
 */
import type {
  BleErrorCode,
  BleErrorCodeMessageMapping,
  BleManager,
  State,
} from 'react-native-ble-plx';
import { hasBluetoothPermissions } from './permissions';
import type { BluetoothClient, BluetoothService, BluetoothState, ScanProblem } from './types';

/** The library words every failure that has no text of its own with the first one. */
const ERROR_TEXTS = {
  0: 'Falló la conexión con la impresora. Revisá que esté encendida, cerca y sin otro equipo conectado.',
} as BleErrorCodeMessageMapping;

/**
 * Errors without an entry here are reported as "refused".
 */
const SCAN_PROBLEMS: Partial<Record<BleErrorCode, ScanProblem>> = {
  600: 'not-now',
  601: 'location-off',
};

const STATES: Partial<Record<State, BluetoothState>> = {
  PoweredOn: 'on',
  PoweredOff: 'off',
  Unauthorized: 'unauthorized',
  Unsupported: 'unsupported',
};

/**
 * The library's "Unknown" and "Resetting" have no entry and become "starting", since they pass by
 * themselves.
 */
const stateOf = (state: State) => STATES[state] ?? 'starting';

export const bluetooth = {
  async createClient() {
    // Loading it takes time, and fails where the app was built without it.
    const { BleManager, ScanMode } = await import('react-native-ble-plx');
    const manager = new BleManager({ errorCodesToMessagesMapping: ERROR_TEXTS });
    return clientOf(manager, { scanMode: ScanMode.LowLatency });
  },
} satisfies BluetoothService;

const clientOf = (manager: BleManager, scanOptions: ScanOptions): BluetoothClient => ({
  async state() {
    // The library doesn't look, and ends the app when it connects without the permission.
    return (await hasBluetoothPermissions()) ? stateOf(await manager.state()) : 'unauthorized';
  },
  onState(listener) {
    // With true the library also reports the present state, not just later changes.
    const subscription = manager.onStateChange((state) => listener(stateOf(state)), true);
    return () => subscription.remove();
  },
  // The null stands for no filter by service, so every device that is heard gets reported.
  startScan: (onDevice, onError) =>
    manager.startDeviceScan(null, scanOptions, (error, device) => {
      // Falls back to the name in the device's advertisement, and to null where it has neither.
      if (error) onError(SCAN_PROBLEMS[error.errorCode] ?? 'refused');
      else if (device) onDevice({ id: device.id, name: device.name ?? device.localName });
    }),
  stopScan: () => manager.stopDeviceScan(),
  isKnown: async (deviceId) => (await manager.devices([deviceId])).length > 0,
  isConnected: (deviceId) => manager.isDeviceConnected(deviceId),
  connect: async (deviceId, timeout) => void (await manager.connectToDevice(deviceId, { timeout })),
  async disconnect(deviceId) {
    // Rejects a malformed address, at which the next call would end the app.
    await manager.isDeviceConnected(deviceId);
    await manager.cancelDeviceConnection(deviceId);
  },
  onDisconnected(deviceId, listener) {
    const subscription = manager.onDeviceDisconnected(deviceId, listener);
    return () => subscription.remove();
  },
  async discoverServices(deviceId) {
    // Has to come first, because the services listed next are those that this discovery found.
    await manager.discoverAllServicesAndCharacteristicsForDevice(deviceId);
    return (await manager.servicesForDevice(deviceId)).map(({ uuid }) => uuid);
  },
  characteristics: (deviceId, service) => manager.characteristicsForDevice(deviceId, service),
  requestMtu: async (deviceId, mtu) => (await manager.requestMTUForDevice(deviceId, mtu)).mtu,
  async write(deviceId, { service, characteristic, withResponse }, bytes) {
    // The library takes its data as Base64: the bytes 27 and 64 become "G0A=".
    const text = btoa(String.fromCharCode(...bytes));
    await (withResponse
      ? manager.writeCharacteristicWithResponseForDevice(deviceId, service, characteristic, text)
      : manager.writeCharacteristicWithoutResponseForDevice(
          deviceId,
          service,
          characteristic,
          text,
        ));
  },
});

type ScanOptions = Parameters<BleManager['startDeviceScan']>[1];
