import { create } from 'zustand';
import { failureText } from './PrintTransportError';
import type { ThermalTransport } from './ThermalTransport';
import { warnThermal } from './warnThermal';

export const NO_TRANSPORT_TEXT =
  'Bluetooth no disponible (se necesita la app instalada en el equipo).';

/** Rejects with what to tell people where this device can't reach printers. */
type Factory = () => Promise<ThermalTransport>;

let factory: Factory | null = null;
let transport: Promise<ThermalTransport | null> | null = null;

const useUnavailable = create<{ reason: string | null }>()(() => ({ reason: null }));

export function setThermalTransportFactory(next: Factory) {
  factory = next;
  transport = null;
  useUnavailable.setState({ reason: null });
}

/** Created when it is first asked for. Null where there is none, until the app starts again. */
export function getThermalTransport(): Promise<ThermalTransport | null> {
  transport ??= factory?.().catch(noteMissing) ?? null;
  return transport ?? Promise.resolve(null);
}

function noteMissing(error: unknown) {
  warnThermal('This device has no way to its printers.', error);
  useUnavailable.setState({ reason: failureText(error) });
  return null;
}

export async function thermalUnavailableReason(): Promise<string | null> {
  await getThermalTransport();
  return useUnavailable.getState().reason;
}

/** Null as long as nothing speaks against it: only asking for the transport finds out. */
export const useThermalUnavailableReason = () => useUnavailable(({ reason }) => reason);

/**
 * For when the app's code ends and its process goes on: the connections would go on, too, and the code
 * that comes next has no way to end them.
 */
export async function letGoOfAllPrinters() {
  await (await transport)?.disconnectAll?.();
}
