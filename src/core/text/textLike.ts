import { refine, string } from 'superstruct';

/** A text of a record from outside that has to be written in one way. */
export const textLike = (pattern: RegExp, message: string) =>
  refine(string(), 'pattern', (text) => pattern.test(text) || message);
