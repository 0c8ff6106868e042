import { encodeDrawerKick } from '../tickets/encodeDrawerKick';
import { failureText } from '../transport/PrintTransportError';
import { sendToPrinter } from '../transport/sendToPrinter';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { warnThermal } from '../transport/warnThermal';
import { receiptPrinter, useThermalPrinters } from './thermalPrinters';

type PrintOutcome = { ok: true } | { ok: false; error: string };

/** On the receipt printer, unless another one is given. */
export async function printBytes(
  bytes: ArrayLike<number>,
  printer: ThermalPrinter | null = receiptPrinter(useThermalPrinters.getState()),
): Promise<PrintOutcome> {
  if (!printer) return { ok: false, error: 'No hay impresora seleccionada.' };
  try {
    await sendToPrinter(printer, bytes);
    return { ok: true };
  } catch (error) {
    warnThermal('Nothing or only a part was printed.', error);
    return { ok: false, error: failureText(error) };
  }
}

export const kickDrawer = async () => (await printBytes(encodeDrawerKick())).ok;
