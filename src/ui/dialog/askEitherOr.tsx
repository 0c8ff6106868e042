import { releaseLayer, showLayer } from '../overlay/layers';
import { isFrontUnread } from '../overlay/unreadFront';
import { currentJob, setJob } from '../toast/jobs';
import { Dialog, type DialogOptions } from './Dialog';

let count = 0;

/** The ways out of the questions that are open. */
const open = new Set<() => void>();

/** For the end of a session: whoever comes next must not answer what the one before was asked. */
export function dismissQuestions() {
  for (const dismiss of open) dismiss();
}

/**
 * For a question whose second button is an answer, too. Answers true for the confirm button, false for the other
 * one, and null for a tap outside and the back button.
 */
export function askEitherOr(options: DialogOptions) {
  const id = `dialog-${++count}`;
  const job = currentJob();
  return new Promise<boolean | null>((resolve) => {
    const answer = (isConfirmed: boolean | null) => {
      open.delete(dismiss);
      releaseLayer(id);
      setJob(job);
      resolve(isConfirmed);
    };
    const dismiss = () => answer(null);
    open.add(dismiss);
    showLayer(id, {
      node: <Dialog {...options} onAnswer={answer} onDismiss={dismiss} />,
      // What was pressed twice has closed something else.
      onBack: () => isFrontUnread() || dismiss(),
    });
  });
}
