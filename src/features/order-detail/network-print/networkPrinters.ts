/*
 * Keeps the printers that are both active and of the network type.
 */
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';

export const networkPrinters = (printers: readonly BackendPrinter[]) =>
  printers.filter(({ isActive, type }) => isActive && type === 'NETWORK');
