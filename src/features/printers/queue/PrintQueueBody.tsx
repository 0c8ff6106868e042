/*
 * Draws up to fifty print jobs as cards with a retry for those that failed. One query gives the
 * list and its loading and error flags to StateView, and one mutation, shared by the cards, sends
 * a job's id to be printed again. A retry that fails ends as an error toast.
 */
import Printer from 'lucide-react-native/icons/printer';
import { showErrorToast } from '@/core/errors/errorToast';
import { usePrintJobs, useRetryPrintJob } from '@/printing/print-jobs/printJobQueries';
import { StateView } from '@/ui';
import { QueuedJobCard } from './QueuedJobCard';

const SHOWN_JOBS = 50;

export function PrintQueueBody() {
  // A failed load that is being fetched again counts as loading, so pressing retry gives a sign of
  // work.
  const { data, isPending, isError, isFetching, refetch } = usePrintJobs({ limit: SHOWN_JOBS });
  const retry = useRetryPrintJob();
  // Until data arrives this is an empty list, so `empty` is then true together with `loading` or
  // `error`.
  const jobs = data?.items ?? [];
  return (
    <StateView
      loading={isPending || (isError && isFetching)}
      error={isError}
      errorLabel="No se pudo cargar la cola."
      onRetry={refetch}
      empty={jobs.length === 0}
      emptyIcon={Printer}
      emptyLabel="Sin trabajos de impresión recientes."
    >
      {jobs.map((job) => (
        <QueuedJobCard
          key={job.id}
          job={job}
          isRetrying={retry.isPending && retry.variables === job.id}
          // Several may run at once, and the hook's own callbacks tell of the latest only.
          onRetry={() => void retry.mutateAsync(job.id).catch(showErrorToast)}
        />
      ))}
    </StateView>
  );
}
