/*
 * Lets a connection or a search go on only once Bluetooth is on. States with a text in `REFUSALS`
 * reject at once; any other gets `WAIT_MS` to change.
 */
import type { BluetoothClient, BluetoothState } from '@/platform/bluetooth/types';
import { inTime } from './inTime';
import { PrintTransportError } from './PrintTransportError';

const WAIT_MS = 6000;

const REFUSALS: Partial<Record<BluetoothState, string>> = {
  off: 'El Bluetooth está apagado. Encendelo e intentá de nuevo.',
  unauthorized: 'Falta el permiso de Bluetooth. Activalo en Ajustes → Kova POS.',
  unsupported: 'Este dispositivo no soporta Bluetooth LE.',
};

/** A radio that is just starting gets a moment. */
export async function waitForBluetooth(client: BluetoothClient) {
  const state = await client.state();
  if (state === 'on') return;
  const refusal = REFUSALS[state];
  if (refusal) throw new PrintTransportError(refusal);

  let stopListening = () => {};
  const settled = new Promise<BluetoothState>((resolve) => {
    stopListening = client.onState((next) => {
      // Whatever follows `starting` ends the wait, not just `on`. A radio that turns out to be off
      // is then refused with the general text below.
      if (next !== 'starting') resolve(next);
    });
  });
  const next = await inTime(settled, WAIT_MS, 'El Bluetooth no está listo. Reintentá.').finally(
    () => stopListening(),
  );
  if (next === 'on') return;
  throw new PrintTransportError(
    'Bluetooth no disponible. Revisá que esté encendido y con permiso.',
  );
}
