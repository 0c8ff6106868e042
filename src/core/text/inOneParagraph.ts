const BREAKS = /[\r\n\v\f\u0085\u2028\u2029]+/;

/** What a guest wrote, without the line breaks by which a part of it could pass for something of ours. */
export const inOneParagraph = (text: string) =>
  text
    .split(BREAKS)
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean)
    .join(' / ');
