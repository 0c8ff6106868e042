import { partialMatchKey, type Query } from '@tanstack/react-query';
import { isServiceReachable } from '@/core/api/isServiceReachable';
import { queryClient } from '@/core/cache/queryClient';
import { OPTION_FAMILIES } from '@/core/cache/queryKeys';
import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { isWorthAsking } from './isWorthAsking';
import { lookOnceBack } from './lookLater';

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
  const show = () => void queryClient.invalidateQueries({ predicate: isForPeople });
  if (await isWorthAsking(failure)) return show();
  lookOnceBack('screens after a silence', async () => {
    if (!(await isServiceReachable())) throw failure;
    return show;
  });
}

/** A till also holds the options of the whole menu, and would ask for each dish anew. */
const isForPeople = (query: Query) =>
  query.isActive() || !OPTION_FAMILIES.some((family) => partialMatchKey(query.queryKey, family));
