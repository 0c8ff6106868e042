import { queryClient } from '@/core/cache/queryClient';
import { steadyNow } from '@/core/dates/deviceClock';
import { errorText } from '@/core/errors/errorText';
import { type AddToastOptions, addToast, dismissNotice } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lookOnceBack } from './lookLater';
import { isAwaited } from './sending';
import { isRefused, isRepeatable, READ_WITHIN_MS, type Unanswered, unanswered } from './unanswered';

/* What people hear of a write that had no answer, without pressing again. */

/** The notices on the screen, by what the writes add to. */
const outcomes = new Map<string, string>();

const tell = (target: string, notice: AddToastOptions) =>
  void outcomes.set(target, addToast(notice));

/** Left on the screen, "No quedó registrado" would have somebody repeat what is done by then. */
export function forgetOutcome(target: string) {
  const notice = outcomes.get(target);
  if (notice) dismissNotice(notice);
  outcomes.delete(target);
}

/** For whoever has read that it is on its way, and doesn't press again. */
export async function tellLateAnswer(target: string, write: Unanswered) {
  const { user } = useCurrentUserStore.getState();
  const outcome = await write.sending.end;
  const isWaitedFor = isAwaited(write.sending) || unanswered.get(target) !== write;
  if (isWaitedFor || useCurrentUserStore.getState().user?.id !== user?.id) return;
  if ('answer' in outcome) {
    tellDone(target, write);
  } else if (!isRefused(write, outcome.refusal)) {
    tellOnceBack(target, write);
  } else {
    unanswered.delete(target);
    write.isUndone = true;
    write.onTold?.();
    const description = errorText(outcome.refusal);
    tell(target, { title: 'No quedó registrado', description, color: 'danger', timeout: 0 });
  }
}

/** For whoever doesn't press again once the service is back: they may have money in their hand. */
export function tellOnceBack(target: string, write: Unanswered) {
  if (!write.doneText) return;
  const isOver = () =>
    unanswered.get(target) !== write ||
    useCurrentUserStore.getState().activeBranchId !== write.branchId;
  lookOnceBack(`unheard ${target}`, async () => {
    const left = isOver() ? null : await write.find(false);
    if (isOver()) return null;
    return () => {
      if (left !== null) return tellDone(target, write);
      write.isUndone = true;
      tell(target, NOT_DONE);
    };
  });
}

function tellDone(target: string, write: Unanswered) {
  write.toldAt = steadyNow();
  // Whoever closes the app at once may not have read it.
  const forgetOnDevice = () => unanswered.get(target) === write && write.onTold?.();
  if (isRepeatable(write)) setTimeout(forgetOnDevice, READ_WITHIN_MS);
  tell(target, {
    title: 'Ya quedó registrado',
    description: write.doneText,
    color: 'success',
    // By now people are at something else, and whoever misses it enters the same once more.
    ...(write.doneText && { timeout: 0 }),
  });
  // What shows it was read while it was on its way.
  void queryClient.invalidateQueries();
}

const NOT_DONE: AddToastOptions = {
  title: 'No quedó registrado',
  description:
    'Lo último que quedó sin respuesta no se hizo. Si todavía hace falta, hacelo de nuevo.',
  color: 'danger',
  timeout: 0,
};
