/*
 * Adds two Bluetooth printers to the Centro branch, one for the till and one for the kitchen.
 */
import { idOf } from '../engine/ids';
import type { PrinterRow } from '../records/printing';
import { put, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';

/**
 * Built from the name alone, so two printers can't share a name, even in different branches.
 */
export const printerId = (name: string): string => idOf(`printer ${name}`);

export function addPrinters(state: State): void {
  const add = (name: string, printStation: string | null) =>
    put<PrinterRow>(state.printers, {
      id: printerId(name),
      tenantId: RESTAURANT,
      branchId: BRANCHES.center,
      name,
      type: 'BLUETOOTH',
      connectionType: 'BLUETOOTH',
      paperWidth: 'MM_80',
      hasAutoCutter: true,
      isDefault: printStation === null,
      isActive: true,
      printStation,
      deletedAt: null,
    });
  // No station makes this the default printer, since isDefault follows from a null station.
  add('Caja', null);
  // The station is spelled as in the menu's categories, which is what links dishes to this
  // printer.
  add('Cocina', 'COCINA');
}
