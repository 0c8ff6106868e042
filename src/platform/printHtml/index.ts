import type { HtmlToPdf, PrintHtml } from './types';

// Loaded at the print, so that an installation without it fails there and not at its start.
const loadPrinting = () => import('expo-print');

export const printHtml: PrintHtml = async (html) => {
  const { printAsync } = await loadPrinting();
  await printAsync({ html });
};

export const htmlToPdf: HtmlToPdf = async (html) => {
  const { printToFileAsync } = await loadPrinting();
  return (await printToFileAsync({ html })).uri;
};
