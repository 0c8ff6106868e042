import { releaseLayer, showLayer } from '../overlay/layers';
import { currentJob, setJob } from '../toast/jobs';
import { Dialog, type DialogOptions } from './Dialog';

let count = 0;

/**
 * For a question whose second button is an answer, too. Answers true for the confirm button, false for the other
 * one, and null for a tap outside and the back button.
 */
export function askEitherOr(options: DialogOptions) {
  const id = `dialog-${++count}`;
  const job = currentJob();
  return new Promise<boolean | null>((resolve) => {
    const answer = (isConfirmed: boolean | null) => {
      releaseLayer(id);
      setJob(job);
      resolve(isConfirmed);
    };
    showLayer(id, {
      node: <Dialog {...options} onAnswer={answer} onDismiss={() => answer(null)} />,
      onBack: () => answer(null),
    });
  });
}
