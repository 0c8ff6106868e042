import { getThermalTransport } from '../transport/transportRegistry';
import { kitchenPrinter, useThermalPrinters } from './thermalPrinters';

/** Only asking for it tells whether there is a way to the paired printers. */
export const hasKitchenPrinter = async (): Promise<boolean> =>
  kitchenPrinter(useThermalPrinters.getState()) !== null && (await getThermalTransport()) !== null;
