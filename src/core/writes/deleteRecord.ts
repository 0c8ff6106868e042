import { apiClient } from '@/core/api/apiClient';
import type { RequestOptions } from '@/core/api/httpClient';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { sendAgainIfInDoubt } from './sendAgainIfInDoubt';

/** A record that is gone counts as deleted: an earlier answer may have been lost. */
export async function deleteRecord(path: string, options?: RequestOptions) {
  try {
    await sendAgainIfInDoubt(() => apiClient.delete(path, options));
  } catch (error) {
    if (httpStatusOf(error) !== 404) throw error;
  }
}
