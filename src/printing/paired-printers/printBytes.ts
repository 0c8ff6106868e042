import { addToast } from '@/core/notices/addToast';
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

/** Reports its failure itself: a printer that is off takes its time, and people stand before a drawer that stays shut. */
export async function kickDrawer(): Promise<boolean> {
  const outcome = await printBytes(encodeDrawerKick());
  if (outcome.ok) return true;
  const { error: description } = outcome;
  addToast({ title: 'No se pudo abrir el cajón', description, color: 'warning' });
  return false;
}
