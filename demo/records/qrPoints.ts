export type QrPoint = {
  /** The lasting id that is printed. */
  id: string;
  tenantId: string;
  locationId: string;
  mode: 'TABLE' | 'KIOSK';
  tableId: string | null;
  label: string | null;
  isActive: boolean;
  deletedAt: string | null;
};
