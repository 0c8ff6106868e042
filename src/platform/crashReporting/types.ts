export type Breadcrumb = {
  category?: string;
  level?: string;
  message?: string;
  data?: Record<string, unknown>;
};

/** What a report carries besides kind and place of the failure. */
export type ReportDetails = {
  message?: string;
  /** The failure and what caused it, each with its sentence. */
  exception?: { values?: { value?: string }[] };
  /** What was thrown, where it was no error. */
  extra?: Record<string, unknown>;
  request?: { url?: string; headers?: Record<string, string> };
  user?: Record<string, unknown>;
};

export type CrashReporterOptions = {
  /** Where the reports go. */
  dsn: string;
  environment: string;
  maxBreadcrumbs: number;
  sendDefaultPii: boolean;
  tracesSampleRate: number;
  /** Null drops the breadcrumb. */
  beforeBreadcrumb: <B extends Breadcrumb>(breadcrumb: B) => B | null;
  beforeSend: <R extends ReportDetails>(report: R) => Omit<R, keyof ReportDetails> & ReportDetails;
};

export type CrashReporter = {
  setUser: (userId: string | null) => void;
  setTags: (tags: Record<string, string>) => void;
  addBreadcrumb: (breadcrumb: Breadcrumb & { level: 'error' | 'warning' | 'info' }) => void;
  captureException: (error: unknown) => void;
  captureError: (message: string) => void;
};

export type CrashReporting = {
  /** Answers null in a build that can't report. */
  start: (options: CrashReporterOptions) => CrashReporter | null;
};
