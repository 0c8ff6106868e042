import { isUnanswered } from '@/core/errors/httpStatus';

/** For writes that may be done twice, such as a change to given values: one lost answer shows nowhere. */
export const sendAgainIfUnanswered = <Answer>(send: () => Promise<Answer>): Promise<Answer> =>
  send().catch((error) => {
    if (isUnanswered(error)) return send();
    throw error;
  });
