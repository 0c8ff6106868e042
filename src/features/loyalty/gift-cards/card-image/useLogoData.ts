/*
 * Fetches a logo and hands it on as a data address, through a query kept under the address of the
 * resized picture. A download that fails or takes too long leaves the logo null.
 */
import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { readDataUrl } from '@/core/api/readDataUrl';
import { withinLimit } from '@/core/api/timeLimit';
import { cldWidth } from '@/ui/visuals/pictureUrl';

const LOGO_WIDTH = 360;
const PATIENCE_MS = 6000;

/**
 * Without an address the query is skipped.
 */
const logoQuery = (url: string | null) =>
  queryOptions({
    queryKey: ['logo-data', url],
    queryFn: url ? ({ signal }) => readLogo(url, signal) : skipToken,
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
  });

/** A logo as a data address. A card does without one that can't be had. */
export function useLogoData(url: string | null) {
  const { data, isLoading } = useQuery(logoQuery(cldWidth(url, LOGO_WIDTH)));
  return { logo: data ?? null, isLoading };
}

async function readLogo(url: string, signal: AbortSignal) {
  // The download listens to this controller alone, so running out of time can end it through
  // cancel.
  const request = new AbortController();
  const cancel = () => request.abort();
  return withinLimit(download(url, request.signal), {
    milliseconds: PATIENCE_MS,
    cancel,
    signal,
  });
}

async function download(url: string, signal: AbortSignal) {
  const answer = await fetch(url, { signal });
  const data = answer.ok ? await readDataUrl(await answer.blob()) : '';
  // A refused answer became an empty text above and fails here, too.
  if (!data.startsWith('data:image/')) throw new Error('The logo is no picture');
  return data;
}
