import { httpStatusOf } from './httpStatus';

/** Null for a record that the service doesn't have. */
export const unlessMissing = <Found>(reading: Promise<Found>): Promise<Found | null> =>
  reading.catch((error: unknown) => {
    if (httpStatusOf(error) === 404) return null;
    throw error;
  });
