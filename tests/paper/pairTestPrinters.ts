import { act } from '@testing-library/react-native';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { setThermalTransportFactory } from '@/printing/transport/transportRegistry';
import { paperText } from './paperText';

const PRINTER: ThermalPrinter = {
  deviceId: 'caja',
  name: 'Térmica',
  cols: 48,
  hasAutoCutter: true,
};

/** It lies in a cupboard until one of the others dies. */
export const SPARE: ThermalPrinter = { ...PRINTER, deviceId: 'repuesto', name: 'Repuesto' };

/** Printers beside the device, the first of which takes everything. Answers what comes out of them. */
export function pairTestPrinters(...changes: Partial<ThermalPrinter>[]) {
  const printers = changes.map((change) => ({ ...PRINTER, ...change }));
  const receiptId = printers[0]?.deviceId ?? null;
  act(() => useThermalPrinters.setState({ printers, receiptId, kitchenId: null }));
  const papers: string[] = [];
  /** The printer of each paper. */
  const from: string[] = [];
  /** They stop in the middle of a paper. */
  const broken = new Set<string>();
  /** Nobody reaches them. */
  const off = new Set<string>();
  setThermalTransportFactory(async () => ({
    isConnected: () => true,
    async connect({ deviceId }) {
      if (off.has(deviceId)) throw new Error('apagada');
    },
    async write({ deviceId, cols }, bytes) {
      if (broken.has(deviceId)) throw new Error('sin papel');
      from.push(deviceId);
      papers.push(paperText(Uint8Array.from(bytes), cols).join('\n'));
    },
    disconnect: async () => undefined,
    scan: async (onFound) => onFound(SPARE),
  }));
  return { papers, from, broken, off };
}
