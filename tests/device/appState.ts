import type { AppStateMonitor } from '@/platform/appState/types';

/** Whoever is killed is not told before. */
export const appState: AppStateMonitor = { isActive: () => true, subscribe: () => () => {} };
