/*
 * Gives the restaurant's Centro branch its QR points: one for each listed table and two kiosks, of
 * which one is switched off. A point and its table are linked from both sides.
 */
import { idOf } from '../engine/ids';
import type { QrPoint } from '../records/qrPoints';
import { put, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { tableId } from './floor';

/** By the code of a table or the label of a kiosk. */
export const qrPointId = (name: string) => idOf(`qr point ${name}`);

const TABLES_WITH_CODE = ['1', '2', '3', '4', '5', '6', 'T1', 'T2'];

export function addQrPoints(state: State): void {
  // `special` is spread last, so it replaces the defaults of a kiosk.
  const add = (name: string, special: Partial<QrPoint>) =>
    put<QrPoint>(state.qrPoints, {
      id: qrPointId(name),
      tenantId: RESTAURANT,
      locationId: BRANCHES.center,
      mode: 'KIOSK',
      tableId: null,
      label: null,
      isActive: true,
      deletedAt: null,
      ...special,
    });
  for (const code of TABLES_WITH_CODE) {
    const { id } = add(code, { mode: 'TABLE', tableId: tableId(code) });
    const table = state.tables.get(tableId(code));
    // The table takes over the id of its point. For a code without a table the point stays, but
    // nothing is linked back.
    if (table) Object.assign(table, { permanentId: id, qrToken: idOf(`qr token ${code}`) });
  }
  add('Barra', { label: 'Barra' });
  add('Kiosco entrada', { label: 'Kiosco entrada', isActive: false });
}
