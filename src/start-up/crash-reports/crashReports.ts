import type { ClientEvent } from '@/core/api/apiClient';
import { env } from '@/core/config/env';
import { crashReporting } from '@/platform/crashReporting';
import type { Breadcrumb, CrashReporter, ReportDetails } from '@/platform/crashReporting/types';
import { scrubRecord } from './scrubRecord';
import { scrubText } from './scrubText';
import { scrubUrl } from './scrubUrl';

type CrashContext = Record<'userId' | 'tenantId' | 'branchId', string | null | undefined>;

/** Null where no reports are wanted: then nothing here does anything. */
let reporter: CrashReporter | null = null;

export function initCrashReporting() {
  if (!env.crashReportDsn) return;
  try {
    reporter = crashReporting.start({
      dsn: env.crashReportDsn,
      environment: env.appEnv,
      maxBreadcrumbs: 60,
      sendDefaultPii: false,
      tracesSampleRate: 0,
      beforeBreadcrumb,
      beforeSend,
    });
  } catch {
    // The app is needed more than its reports.
  }
}

export function setCrashContext({ userId, tenantId, branchId }: CrashContext) {
  tell((to) => {
    to.setUser(userId ?? null);
    to.setTags({ tenant: tenantId ?? 'none', branch: branchId ?? 'none' });
  });
}

export function reportFatalError(thrown: unknown, componentStack: string | null) {
  const error = thrown instanceof Error ? thrown : new Error(String(thrown));
  tell((to) => {
    if (componentStack) {
      const data = { componentStack };
      to.addBreadcrumb({ category: 'react', level: 'error', message: 'componentStack', data });
    }
    to.captureException(error);
  });
}

/** Receives what the API client has to tell of its own failures. */
export function reportClientEvent({ level, event, data, error }: ClientEvent) {
  tell((to) => {
    if (level !== 'error') {
      const tone = level === 'warn' ? 'warning' : 'info';
      to.addBreadcrumb({ category: 'client', level: tone, message: event, data });
    } else if (error instanceof Error) to.captureException(error);
    else to.captureError(`${event} ${JSON.stringify(data ?? {})}`);
  });
}

/** Reporting a failure must never be another one. */
function tell(report: (to: CrashReporter) => void) {
  try {
    if (reporter) report(reporter);
  } catch {}
}

/** The console may show anything, so it stays on the device. */
function beforeBreadcrumb<B extends Breadcrumb>(breadcrumb: B): B | null {
  const { category, message, data } = breadcrumb;
  if (category === 'console') return null;
  // A touched element is described with its label, which may be somebody's name.
  const isTouch = category?.startsWith('ui.');
  return {
    ...breadcrumb,
    ...(message && { message: isTouch ? message.replace(/\[.*\]/s, '') : scrubText(message) }),
    ...(data && { data: scrubTexts(data) }),
  };
}

const beforeSend = <R extends ReportDetails>({
  message,
  exception,
  extra,
  request,
  user,
  ...report
}: R) => ({
  ...report,
  ...(message && { message: scrubText(message) }),
  ...(exception && { exception: { values: exception.values?.map(scrubFailure) } }),
  ...(extra && { extra: scrubRecord(extra) as typeof extra }),
  ...(request && {
    request: { ...scrubTexts(request), headers: scrubTexts(request.headers ?? {}) },
  }),
  ...(user && { user: withoutPersonalData(user) }),
});

const scrubFailure = <Failure extends { value?: string }>(failure: Failure) => ({
  ...failure,
  ...(failure.value && { value: scrubText(failure.value) }),
});

/** A browser's name is nobody's, though its version looks like a personal number. */
const BROWSER = 'User-Agent';

const scrubTexts = <Data extends Record<string, unknown>>(data: Data) =>
  Object.fromEntries(
    Object.entries(data).map(([name, value]) => [
      name,
      typeof value === 'string' && name !== BROWSER ? scrubUrl(value) : value,
    ]),
  ) as Data;

function withoutPersonalData(user: Record<string, unknown>) {
  const { email: _email, username: _username, ip_address: _ipAddress, ...rest } = user;
  return rest;
}
