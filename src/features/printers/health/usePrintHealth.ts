import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useUnprintedTickets } from '@/printing/kitchen-tickets/ticketRecords';
import { failWithoutPrinter } from '@/printing/print-jobs/failWithoutPrinter';
import { useNeedsAttentionPrintJobs } from '@/printing/print-jobs/printJobQueries';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { useCanSeePrinters } from '@/printing/server-printers/seePrinters';
import { jobOfTicket } from './UnprintedJob';

/** What nobody has seen come out in the active branch: the server's jobs, and what this device owes the kitchen. */
export function usePrintHealth() {
  const branchId = useCurrentBranchId();
  const query = useNeedsAttentionPrintJobs(branchId, { enabled: Boolean(branchId) });
  const { data, errorUpdateCount, isFetching } = query;
  const tickets = useUnprintedTickets(branchId);
  const maySeePrinters = useCanSeePrinters();
  const { data: printers } = usePrinters(maySeePrinters && Boolean(data?.length));
  return {
    jobs: [
      ...tickets.map(jobOfTicket),
      ...(data ?? []).map((job) => failWithoutPrinter(job, printers)),
    ],
    // A first reading that is tried again must not look like an empty list meanwhile.
    isError: query.isError || (!data && errorUpdateCount > 0),
    isReading: !data,
    isRefreshing: isFetching,
    refetch: () => void query.refetch(),
  };
}
