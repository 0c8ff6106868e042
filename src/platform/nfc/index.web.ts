/*
 * In a browser `openAdapter` answers null, so callers must handle that.
 */
import type { NfcService } from './types';

export const nfc = { openAdapter: () => null } satisfies NfcService;
