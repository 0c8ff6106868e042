import { httpStatusOf } from '@/core/errors/httpStatus';
import { apiClient } from './apiClient';

/** A record that is gone counts as deleted: the answer to an earlier attempt may have been lost. */
export async function deleteRecord(path: string) {
  try {
    await apiClient.delete(path);
  } catch (error) {
    if (httpStatusOf(error) !== 404) throw error;
  }
}
