/*
 * Shows the newest fifty print jobs as a list page, with a retry on the cards of failed ones. The
 * query goes whole to ListPage, which also gets its data as rows, while one mutation serves the
 * retries of all cards and failures end as toasts.
 */
import Printer from 'lucide-react-native/icons/printer';
import { showErrorToast } from '@/core/errors/errorToast';
import { useNewestPrintJobs } from '@/printing/print-jobs/printJobQueries';
import { useRetryPrintJob } from '@/printing/station/useRetryPrintJob';
import { ListPage } from '@/shell/pages/ListPage';
import { QueuedJobCard } from './QueuedJobCard';

const SHOWN_JOBS = 50;

export function PrintQueuePage() {
  const query = useNewestPrintJobs(SHOWN_JOBS);
  // This mutation takes the whole job. Its `variables` are undefined before a first call, so
  // `isPending` has to be tested before their id is read.
  const retry = useRetryPrintJob();
  return (
    <ListPage
      title="Cola de impresión"
      description="Últimos trabajos"
      query={query}
      rows={query.data}
      separator="gap"
      renderRow={(job) => (
        <QueuedJobCard
          job={job}
          isRetrying={retry.isPending && retry.variables.id === job.id}
          // Several may run at once, and the hook's own callbacks tell of the latest only.
          onRetry={() => void retry.mutateAsync(job).catch(showErrorToast)}
        />
      )}
      errorLabel="No se pudo cargar la cola."
      emptyLabel="Sin trabajos de impresión recientes."
      emptyIcon={Printer}
    />
  );
}
