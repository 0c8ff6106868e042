/*
 * Starts crash reporting as soon as it is imported.
 */
import { initCrashReporting } from '../crash-reports/crashReports';

initCrashReporting();
