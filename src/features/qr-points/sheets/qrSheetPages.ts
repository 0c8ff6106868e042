import { cutName } from '@/core/text/cutName';

/** A code to print. */
export type QrSheetItem = { id: string; name: string; url: string };

export function qrSheetPages<Item>(items: readonly Item[], perPage: number): Item[][] {
  if (perPage < 1) throw new Error('qrSheetPages: perPage tiene que ser ≥ 1');
  const count = Math.ceil(items.length / perPage);
  return Array.from({ length: count }, (_, page) =>
    items.slice(page * perPage, (page + 1) * perPage),
  );
}

export const qrSheetFileName = (page: number, pageCount: number) =>
  pageCount > 1 ? `qr-hoja-${page + 1}-de-${pageCount}.png` : 'qr-hoja.png';

export const qrSheetTitle = (title: string, page: number, pageCount: number) =>
  pageCount > 1 ? `${title} · hoja ${page + 1} de ${pageCount}` : title;

/** Of a letter, as a part of the font's size. */
const MEAN_WIDTH = 0.55;

/** Shortens a text that is wider than its cell. */
export const fitSheetText = (text: string, width: number, fontSize: number) =>
  cutName(text, Math.max(3, Math.floor((width * 0.9) / (fontSize * MEAN_WIDTH))));
