import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { usePrintJobs } from '@/printing/print-jobs/printJobQueries';

const PAGE_SIZE = 20;

/** The jobs that this device may begin to print, page by page. */
export function useKitchenSetupQueue() {
  const branchId = useCurrentBranchId();
  const [isOpen, setOpen] = useState(false);
  const [page, setPage] = useState(1);
  const query = usePrintJobs({ branchId, status: 'PENDING', page, limit: PAGE_SIZE });
  const { data, isPending, isError, isFetching, refetch } = query;
  const pages = data?.meta.totalPages || 1;
  // The last page is gone once its jobs are settled.
  if (data && page > pages) setPage(pages);
  return {
    isOpen,
    setOpen,
    page,
    setPage,
    pages,
    jobs: data?.items ?? [],
    total: data?.meta.total ?? 0,
    isLoading: isPending,
    isError,
    isFetching,
    reload: () => void refetch(),
  };
}

export type KitchenSetupQueue = ReturnType<typeof useKitchenSetupQueue>;
