import { mayBeDone } from '@/core/errors/failedWrite';
import { NotSentError } from '@/core/errors/NotSentError';

/** What there is before money is sent. Where nobody can tell, it stays here, and people know that. */
export const lookBefore = <Answer>(reading: Promise<Answer>): Promise<Answer> =>
  reading.catch((error: unknown) => {
    if (!mayBeDone(error)) throw error;
    throw new NotSentError(
      'El sistema no responde, así que no se envió nada. Intentá de nuevo en un momento.',
    );
  });
