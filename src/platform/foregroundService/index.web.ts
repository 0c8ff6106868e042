import type { ForegroundService } from './types';

/** A window goes on by itself for as long as it is open. */
export const foregroundService: ForegroundService | null = null;
