import type { NfcTagKey } from '../nfc-tags/types';

/** A lasting code of a branch, where guests order. It may move to another table, its code never changes. */
export type QrPoint = {
  /** Printed and written on tags. */
  id: string;
  /** A kiosk is any spot without a table. */
  mode: 'TABLE' | 'KIOSK';
  tableId: string | null;
  tableCode: string | null;
  /** Of a kiosk. */
  label: string | null;
  /** A paused point takes no orders. */
  isActive: boolean;
  /** False once its table has lost its code. */
  tableHasQr?: boolean;
  locationId: string | null;
};

export type NfcBranchKeys = {
  locationId: string;
  /** The first protects new tags; any of them may open an old one. */
  keys: NfcTagKey[];
};
