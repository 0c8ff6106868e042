import { apiClient } from '@/core/api/apiClient';
import type { SendRequest } from './serverRecords';

/** For the branch where people work now. The queue sends each sale for its own. */
export const send: SendRequest = (path, method, json) =>
  apiClient(path, { method, json }).json<unknown>();
