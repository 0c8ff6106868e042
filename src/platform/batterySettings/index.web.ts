/*
 * Offers null in a browser, so callers must check before opening.
 */
import type { BatterySettings } from './types';

export const batterySettings: BatterySettings | null = null;
