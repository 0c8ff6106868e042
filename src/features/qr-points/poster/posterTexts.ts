export type QrPosterSubject = {
  /** What is not a table is a place to order at, such as a kiosk. */
  kind: 'TABLE' | 'KIOSK';
  label: string | null;
};

export function qrPosterHeadline({ kind, label }: QrPosterSubject): string {
  const name = label?.trim() ?? '';
  const headline = kind === 'TABLE' ? `Mesa ${name}`.trim() : name || 'Pedí acá';
  return headline.toUpperCase();
}

/** Long headlines are smaller, so that the page holds them. */
export function posterHeadlineSize({ length }: string): number {
  if (length <= 8) return 132;
  if (length <= 13) return 104;
  return length <= 18 ? 80 : 62;
}

export function qrPosterFileName(subject: QrPosterSubject): string {
  const slug = qrPosterHeadline(subject)
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z\d]+/g, '-')
    .replace(/^-|-$/g, '');
  return `qr-${slug || 'punto'}.png`;
}
