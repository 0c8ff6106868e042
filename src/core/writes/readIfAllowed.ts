import { httpStatusOf } from '@/core/errors/httpStatus';

const HIDDEN: readonly unknown[] = [403, 404];

/**
 * Looks for what a write may have left behind. Null only for people who may not see it: a server that
 * stumbles has not said that nothing is there, and whoever took it for that would write twice.
 */
export async function readIfAllowed<Answer>(read: () => Promise<Answer>): Promise<Answer | null> {
  try {
    return await read();
  } catch (error) {
    if (HIDDEN.includes(httpStatusOf(error))) return null;
    throw error;
  }
}
