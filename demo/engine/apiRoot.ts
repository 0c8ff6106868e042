/**
 * Stands before each route; middlewares cut it off by its length.
 */
export const API_ROOT = '/api';
