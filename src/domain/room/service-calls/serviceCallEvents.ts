/** Open while it is pending or rings, attended once acknowledged, and over in the other three. */
export type ServiceCallStatus =
  'PENDING' | 'RINGING' | 'ACKNOWLEDGED' | 'RESOLVED' | 'EXPIRED' | 'CANCELLED';

/** What the server tells every device about a guest's call. */
export type ServiceCallEvent = {
  callId: string;
  branchId: string | null;
  tableId: string | null;
  tableCode: string;
  kind: string;
  status: string;
  assignedUserId: string | null;
  /** Grows as long as nobody comes. */
  escalationLevel: number;
  note: string | null;
  createdAt: string;
};

/** From this level on, a call that is nobody's is everybody's. */
export const CALLS_EVERYBODY = 2;

const CLEARING: readonly string[] = [
  'ACKNOWLEDGED',
  'RESOLVED',
  'EXPIRED',
  'CANCELLED',
] satisfies ServiceCallStatus[];

/** Null for what is no event of a call. The texts of the others may be shown as they are. */
export function readServiceCallEvent(payload: unknown): ServiceCallEvent | null {
  const fields = (payload ?? {}) as Partial<Record<keyof ServiceCallEvent, unknown>>;
  const callId = textOf(fields.callId);
  const status = textOf(fields.status);
  if (!callId || !status) return null;
  return {
    callId,
    status,
    branchId: textOf(fields.branchId),
    tableId: textOf(fields.tableId),
    tableCode: textOf(fields.tableCode) ?? '',
    kind: textOf(fields.kind) ?? '',
    assignedUserId: textOf(fields.assignedUserId),
    escalationLevel: Number(fields.escalationLevel),
    note: textOf(fields.note),
    createdAt: textOf(fields.createdAt) ?? '',
  };
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : null);

/** Rings for whoever the call is assigned to, or for every attendant once it has waited too long. */
export function ringsForMe(event: ServiceCallEvent, userId: string | null | undefined): boolean {
  const { status, assignedUserId, escalationLevel } = event;
  if (status !== 'RINGING') return false;
  if (assignedUserId == null) return escalationLevel === CALLS_EVERYBODY;
  return assignedUserId === userId;
}

export const clearsIncoming = (status: string) => CLEARING.includes(status);
