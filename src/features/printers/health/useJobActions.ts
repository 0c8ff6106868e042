/*
 * Carries out what people decide about unconfirmed print jobs: try one again, settle it as
 * printed, or discard one or all. Every action goes through run, which starts it under the
 * one-at-a-time guard and publishes it as running for the buttons. Settled jobs are reported
 * through onAck and failures through toasts, and the server's jobs are marked for a new reading.
 * Tickets of this device take a path of their own, both for a retry and in resolve.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { printJobKeys } from '@/core/cache/queryKeys';
import { mayBeDone } from '@/core/errors/failedWrite';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { printFailedTicket } from '@/printing/kitchen-tickets/printByHand';
import { settleTicket, takeUpTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { settleJob } from '@/printing/print-jobs/settleJob';
import { printFailureText } from '@/printing/printFailureText';
import { useRetryPrintJob } from '@/printing/station/useRetryPrintJob';
import type { UnprintedJob } from './UnprintedJob';

export type JobAction = 'retry' | 'printed' | 'discard';

/**
 * The value 'all' carries no job id, so readers must rule it out before they look at jobId.
 */
type Running = { action: JobAction; jobId: string } | 'all';

type ActionOptions = { onAck: (jobId: string) => void; onClose: () => void };

/** What people do about unconfirmed jobs, one action at a time. */
export function useJobActions({ onAck, onClose }: ActionOptions) {
  const client = useQueryClient();
  const retryJob = useRetryPrintJob();
  const isMounted = useIsMounted();
  const { run: alone } = useOneAtATime();
  const [running, setRunning] = useState<Running | null>(null);

  // Running is set inside the guard, so it appears only when the work really starts. The finally
  // clears it after a failure as well, or the buttons would stay blocked.
  const run = (next: Running, work: () => Promise<void>) =>
    alone(() => {
      setRunning(next);
      return work().finally(() => setRunning(null));
    });

  /** Also after a failure: a colleague may have been first, or only the answer got lost. */
  const readAgain = () => client.invalidateQueries({ queryKey: printJobKeys.all });

  // A settled job is reported before the new reading, so it can leave the list without waiting for
  // the server. When resolve throws, onAck is skipped and the job stays. The list is read again in
  // both cases.
  const settle = (job: UnprintedJob, printed: boolean) =>
    run({ action: printed ? 'printed' : 'discard', jobId: job.id }, async () => {
      try {
        await resolve(job, printed);
        onAck(job.id);
      } catch (error) {
        addToast(printed ? notConfirmed(error) : notDiscarded(error));
      }
      await readAgain();
    });

  // Never calls onAck: the host hides acknowledged ids for as long as it is mounted, and a retried
  // job that failed once more would then stay out of sight.
  const retry = (job: UnprintedJob) => {
    const { id, isOfDevice } = job;
    return run({ action: 'retry', jobId: id }, async () => {
      // It tells by itself what became of it.
      if (isOfDevice) return printFailedTicket(id);
      try {
        if (await retryJob.mutateAsync(job)) addToast(QUEUED_AGAIN);
      } catch (error) {
        addToast(notRetried(error));
        await readAgain();
      }
    });
  };

  const discardAll = (jobs: readonly UnprintedJob[]) =>
    run('all', async () => {
      // One rejected job does not stop the others, and the outcomes keep the order of the jobs, so
      // the index pairs them. Of five jobs with two rejected, three are reported through onAck and
      // the toast says 'Quedaron 2 sin descartar'.
      const outcomes = await Promise.allSettled(jobs.map((job) => resolve(job, false)));
      const discarded = jobs.filter((_job, index) => outcomes[index]?.status === 'fulfilled');
      for (const { id } of discarded) onAck(id);
      await readAgain();
      const left = jobs.length - discarded.length;
      addToast(left > 0 ? someLeft(left) : ALL_DISCARDED);
      // The sheet may have gone during the awaits above, hence the check. While some jobs are left
      // it stays open, so that people can try those again.
      if (left === 0 && isMounted()) onClose();
    });

  return { running, settle, retry, discardAll };
}

/**
 * A ticket of this device is taken up before it is settled. If either step throws, the callers
 * count the job as not settled.
 */
async function resolve({ id, isOfDevice }: UnprintedJob, printed: boolean) {
  if (!isOfDevice) return settleJob(id, printed);
  await takeUpTicket(id);
  await settleTicket(id, { isOut: printed });
}

const notConfirmed = (error: unknown): AddToastOptions => ({
  title: 'No se pudo confirmar la impresión',
  description: mayBeDone(error)
    ? 'No llegó la respuesta. Si sigue en la lista, inténtalo de nuevo.'
    : undefined,
  color: 'danger',
});

const QUEUED_AGAIN: AddToastOptions = {
  title: 'Reintento en la cola',
  description:
    'Todavía no confirma que salió en papel. La impresora configurada procesará el trabajo.',
  color: 'info',
};

const ALL_DISCARDED: AddToastOptions = {
  title: 'Avisos de impresión descartados',
  color: 'success',
};

/**
 * An empty failure text also falls back to the general advice, which ?? would not do.
 */
const notDiscarded = (error: unknown): AddToastOptions => ({
  title: 'No se pudo descartar el aviso',
  description: printFailureText(error) || 'Intentá de nuevo.',
  color: 'danger',
});

const notRetried = (error: unknown): AddToastOptions => ({
  title: 'No se pudo reintentar',
  description: printFailureText(error) || 'Revisa la impresora e intenta de nuevo.',
  color: 'danger',
});

const someLeft = (count: number): AddToastOptions => ({
  title: `Quedaron ${count} sin descartar`,
  description: 'Probá de nuevo con los que siguen en la lista.',
  color: 'warning',
});
