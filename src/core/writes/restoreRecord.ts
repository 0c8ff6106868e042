import { extractErrorCode } from '@/core/errors/errorMessage';
import { sendAgainIfInDoubt } from './sendAgainIfInDoubt';

/**
 * Brings a deleted record back. One that isn't deleted counts as restored: an earlier answer may have been
 * lost, and the notice that offers this is gone after one press.
 */
export async function restoreRecord(send: () => Promise<unknown>): Promise<void> {
  try {
    await sendAgainIfInDoubt(send);
  } catch (error) {
    if (!extractErrorCode(error)?.endsWith('_NOT_DELETED')) throw error;
  }
}
