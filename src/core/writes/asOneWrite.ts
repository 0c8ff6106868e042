import { queryClient } from '@/core/cache/queryClient';

/**
 * For a save that reads before it writes, or writes several times: forms, and the end of a session, wait for all of
 * it. It has to fail where something wasn't saved.
 */
export function asOneWrite<Answer>(save: () => Promise<Answer>): Promise<Answer> {
  const writes = queryClient.getMutationCache();
  // With 0, a timer would look for its end all the time.
  const write = writes.build(queryClient, { mutationFn: save, gcTime: Number.POSITIVE_INFINITY });
  // Its answer may hold a secret, such as a new key.
  return write.execute(undefined).finally(() => writes.remove(write));
}
