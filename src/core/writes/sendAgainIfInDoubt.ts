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
      if (mayBeDone(error)) void showWhatIsThere(error);
      throw leaveOpen(error);
    });

/** People are told to look before they repeat it. While nothing answers, reading would only stand in their way. */
async function showWhatIsThere(failure: unknown) {
  const refetchType = (await isWorthAsking(failure)) ? 'active' : 'none';
  await queryClient.invalidateQueries({ refetchType });
}
