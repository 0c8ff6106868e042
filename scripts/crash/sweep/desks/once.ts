import { readNotices } from '../notices';
import type { Ask, Desk } from './Desk';

/** Whether people have read since their last press that the one before is there, and need no other. */
export const isToldDone = (problem = '') =>
  /quedó sin respuesta, sí/.test([problem, ...readNotices()].join(' '));

export const FREE: Ask = { from: 'nobody', sum: 0, method: '' };

/** Done once, here or, as people can see when they come back, before. */
export function once(
  ask: Ask,
  isDoneBefore: boolean,
  write: (done: () => void) => Pick<Desk, 'press' | 'problem'>,
): Desk {
  let isDone = isDoneBefore;
  const { press, problem } = write(() => (isDone = true));
  return {
    ask: async () => (isDone ? null : ask),
    async press() {
      await press();
      return isDone;
    },
    problem,
  };
}

export const SAID_IN_NOTICES = async () => null;
