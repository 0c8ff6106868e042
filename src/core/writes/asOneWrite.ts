import { queryClient } from '@/core/cache/queryClient';

/**
 * For a save that reads before it writes, or writes several times: forms, and the end of a session, wait for all of
 * it. It has to fail where something wasn't saved.
 */
export const asOneWrite = <Answer>(save: () => Promise<Answer>): Promise<Answer> =>
  queryClient
    .getMutationCache()
    .build(queryClient, { mutationFn: save, gcTime: 0 })
    .execute(undefined);
