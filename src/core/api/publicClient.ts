/*
 * Builds the shared HTTP client on the common sender, turning failures into errors that carry the
 * status alone.
 */
import { getApiBaseUrl } from './apiClient';
import { ApiError } from './apiError';
import { createHttpClient, sendRequest } from './httpClient';

/** Adds nothing about who is asking. */
export const publicApiClient = createHttpClient({
  getBaseUrl: getApiBaseUrl,
  send: sendRequest,
  toError: ({ status }) => new ApiError(status),
});
