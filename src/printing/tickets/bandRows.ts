import { wordRows } from './wordRows';

/** What one row of a band has no room for is broken between words, and large: it may be an allergy. */
export const bandRows = (text: string, cols: number) =>
  text.length > cols ? wordRows(text, cols / 2) : [text];
