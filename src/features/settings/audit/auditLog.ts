import { formatTimestamp } from '@/core/dates/dates';

export type AuditSeverity = 'info' | 'warn' | 'critical';

/** What somebody, or the system itself, did in the business. */
export type AuditLogEntry = {
  id: string;
  /** Such as "BRANCH_CREATE", or an event's name with dots. */
  action: string;
  entity: string;
  entityId: string;
  userName: string | null;
  userEmail: string | null;
  severity: AuditSeverity;
  createdAt: string;
  ipAddress: string | null;
  /** The support finds the request by it. */
  requestId: string | null;
  metadata: unknown;
};

export type AuditQuery = {
  page?: number;
  limit?: number;
  entities?: string;
  entity?: string;
  action?: string;
  userId?: string;
  severity?: AuditSeverity;
  from?: string;
  to?: string;
  locationId?: string;
  tenantId?: string;
};

export type AuditFilters = Omit<AuditQuery, 'page' | 'limit'>;

export const AUDIT_PAGE_SIZE = 25;

export const SEVERITY_LABEL: Readonly<Record<AuditSeverity, string>> = {
  info: 'Info',
  warn: 'Alerta',
  critical: 'Crítico',
};

export const buildAuditQuery = (filters: AuditFilters, page: number): AuditQuery => ({
  ...filters,
  page,
  limit: AUDIT_PAGE_SIZE,
});

export const patchAuditFilters = (filters: AuditFilters, patch: AuditFilters): AuditFilters => ({
  ...filters,
  ...patch,
});

/** The empty text stands for all of them. */
export const parseSeverityFilter = (text: string) =>
  text === '' ? undefined : (text as AuditSeverity);

export const severityLabel = (severity: string) =>
  Object.hasOwn(SEVERITY_LABEL, severity) ? SEVERITY_LABEL[severity as AuditSeverity] : severity;

export const fmtDate = formatTimestamp;

export const formatUser = ({
  userName,
  userEmail,
}: Pick<AuditLogEntry, 'userName' | 'userEmail'>) => userName || userEmail || '—';

type Entity = Pick<AuditLogEntry, 'entity' | 'entityId'>;

/** Enough of the id to tell two records apart. */
export const formatEntityRef = ({ entity, entityId }: Entity) =>
  `${entity} · ${entityId.slice(0, 8)}`;

export const formatEntityDetail = ({ entity, entityId }: Entity) => `${entity} · ${entityId}`;
