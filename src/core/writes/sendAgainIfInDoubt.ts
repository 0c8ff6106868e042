import { isTimeout } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { isWorthAsking } from './isWorthAsking';

/**
 * For writes that may be done twice, such as a change to given values: one lost answer shows nowhere, nor does a
 * single stumble of the server.
 */
export const sendAgainIfInDoubt = <Answer>(send: () => Promise<Answer>): Promise<Answer> =>
  send()
    .catch(async (error) => {
      if (mayBeDone(error) && (await isWorthAsking(error))) return send();
      throw error;
    })
    .catch((error) => {
      if (mayBeDone(error)) showWhatIsThere(error);
      throw leaveOpen(error);
    });

/** People are told to look before they repeat it. While nothing answers, reading would only stand in their way. */
const showWhatIsThere = (failure: unknown) =>
  void queryClient.invalidateQueries({ refetchType: isTimeout(failure) ? 'none' : 'active' });
