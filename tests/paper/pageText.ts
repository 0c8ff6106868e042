/** The words of a printed page, a line for each row: "Subtotal | $1.000". A rule is "---". */
export const pageText = (html: string): string[] =>
  (html.split('<body>')[1] ?? '')
    .replaceAll('</span><span>', ' | ')
    .replace(/<hr[^>]*>/g, '---')
    .replace(/<[^>]+>/g, '')
    .split('\n')
    .filter(Boolean);
