import type { PrintHtml } from './types';

export const printHtml: PrintHtml = async (html) => {
  // Loaded here, so that an installation without it fails at the print and not at its start.
  const { printAsync } = await import('expo-print');
  await printAsync({ html });
};
