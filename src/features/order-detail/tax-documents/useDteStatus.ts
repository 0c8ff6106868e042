/*
 * Gathers what a screen shows and offers for one tax document: the texts from the document as
 * read, a retry, and its PDF. Retry and PDF exclude each other, as one needs REJECTED and the
 * other ACCEPTED. A failed read counts as an error only while there is no document to show, so a
 * failed refresh leaves the earlier one visible.
 */
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { openExternalLink } from '@/ui';
import { useDte, useDtePdfUrl, useRetryDte } from './dteQueries';
import { dteStatusLabel, isDtePending, isDteRetryable } from './dteStatus';

export function useDteStatus(documentId: string | undefined) {
  const { data: doc, isLoading, isError, refetch } = useDte(documentId);
  const pdf = useDtePdfUrl(documentId);
  const { mutate: retry, isPending: isRetrying } = useRetryDte();
  const isMounted = useIsMounted();

  async function openPdf() {
    const { isSuccess, data } = await pdf.refetch();
    // An earlier address may lead nowhere by now.
    const url = isSuccess ? data.url : null;
    // It would cover the next sale.
    if (!isMounted()) return;
    if (url) await openExternalLink(url, 'No se pudo abrir el PDF');
    else addToast({ title: 'PDF no disponible todavía', color: 'warning' });
  }

  return {
    doc,
    statusInfo: dteStatusLabel(doc?.status),
    rejectedReason: doc?.rejectedReason,
    folio: doc?.folio,
    isLoading,
    isError: isError && !doc,
    readAgain: () => void refetch(),
    isPending: isDtePending(doc?.status),
    canRetry: isDteRetryable(doc?.status),
    // Does nothing as long as no document is known.
    retry: () => documentId && retry(documentId),
    isRetrying,
    openPdf,
    canOpenPdf: doc?.status === 'ACCEPTED',
    isLoadingPdf: pdf.isFetching,
  };
}
