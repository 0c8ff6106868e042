/**
 * Holds one clocked shift with its breaks inside it; a null end leaves either still running.
 */
export type StaffBreak = {
  id: string;
  type: 'PAID' | 'UNPAID';
  startAt: string;
  endAt: string | null;
};

export type StaffShift = {
  id: string;
  tenantId: string;
  userId: string;
  locationId: string;
  status: 'ACTIVE' | 'CLOSED' | 'ADJUSTED';
  clockedInAt: string;
  clockedOutAt: string | null;
  breaks: StaffBreak[];
};
