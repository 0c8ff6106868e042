import { releaseLayer, showLayer } from '../overlay/layers';
import { currentJob, setJob } from '../toast/jobs';
import { Dialog, type DialogOptions } from './Dialog';

let count = 0;

/**
 * Asks, or tells, over everything on screen. Answers true for the confirm button, and false for
 * the cancel button, a tap outside and the back button.
 */
export function showDialog(options: DialogOptions) {
  const id = `dialog-${++count}`;
  const job = currentJob();
  return new Promise<boolean>((resolve) => {
    const answer = (isConfirmed: boolean) => {
      releaseLayer(id);
      setJob(job);
      resolve(isConfirmed);
    };
    showLayer(id, {
      node: <Dialog {...options} onAnswer={answer} />,
      onBack: () => answer(false),
    });
  });
}
