/*
 * Passes on the native UUID generator of expo-crypto, unchanged.
 */
import { randomUUID } from 'expo-crypto';
import type { RandomIds } from './types';

export const randomIds = { create: randomUUID } satisfies RandomIds;
