/*
 * Passes a download address to `openExternalLink`, with the words for a failure.
 */
import { openExternalLink } from '@/ui';

export const openDownload = (url: string) =>
  void openExternalLink(url, 'No se pudo abrir la descarga');
