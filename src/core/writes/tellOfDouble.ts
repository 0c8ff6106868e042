import { matchQuery, type QueryKey } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';
import { errorToast } from '@/core/errors/errorToast';
import { leaveOpen } from '@/core/errors/failedWrite';
import {
  type AddToastOptions,
  addToast,
  dismissNotice,
  isNoticeShown,
  type ToastAction,
} from '@/core/notices/addToast';
import { keepBranchFor } from '@/core/session/changeBranch';

/** "success" unless told otherwise. */
export type Outcome = Pick<AddToastOptions, 'title' | 'description' | 'color'>;

type Double = {
  title: string;
  description: string;
  /** Whether it is still there: somebody may have put it right by hand. */
  isThere: () => Promise<boolean>;
  /** What shows it. Once a screen reads something of it anew, the notice may be out of date. */
  families: readonly QueryKey[];
  /** Missing where only people can tell which of the two is wanted. */
  takeBack?: {
    label: string;
    /** Safe to call again, and at the same moment elsewhere: whoever reads the notice may press it. */
    run: () => Promise<Outcome>;
  };
  /** Shows the other one to people who have to decide. */
  see?: ToastAction;
};

/** The time in which people read a result with a number in it. */
const READING_MS = 6000;

/**
 * Systems repeat a request by themselves when its line breaks, and the server keeps both. The notice stands
 * until one of them is gone.
 */
export function tellOfDouble({ title, description, takeBack, see, ...double }: Double) {
  const notice = addToast({
    title,
    description,
    color: 'warning',
    timeout: 0,
    action: takeBack ? { label: takeBack.label, onPress: () => void takeBackNow(takeBack) } : see,
  });
  dismissWhenGone(notice, double);
}

function dismissWhenGone(
  notice: string,
  { isThere, families }: Pick<Double, 'isThere' | 'families'>,
) {
  let isAsking = false;
  const stop = queryClient.getQueryCache().subscribe(({ type, query, ...event }) => {
    const isNews = type === 'updated' && 'action' in event && event.action.type === 'success';
    if (!isNews || isAsking || !families.some((queryKey) => matchQuery({ queryKey }, query)))
      return;
    if (!isNoticeShown(notice)) return stop();
    isAsking = true;
    isThere()
      .then((isStillThere) => isStillThere || dismissNotice(notice))
      .catch(() => undefined)
      .finally(() => {
        isAsking = false;
      });
  });
}

async function takeBackNow({ label, run }: NonNullable<Double['takeBack']>) {
  const dedupeKey = `take back ${Date.now()}`;
  addToast({ title: 'Corrigiendo…', timeout: 0, dedupeKey });
  try {
    const outcome = await keepBranchFor(run());
    addToast({ color: 'success', ...outcome, timeout: READING_MS, dedupeKey });
  } catch (error) {
    addToast({
      ...errorToast(leaveOpen(error), 'No se pudo corregir'),
      timeout: 0,
      dedupeKey,
      action: { label, onPress: () => void takeBackNow({ label, run }) },
    });
  }
}
