import { plainText } from './plainText';

/**
 * By which two names are the same: in a hurry, "Hab. 12" is typed as "hab 12" or "hab12". A name without letters and
 * digits is only the same as itself.
 */
export function plainName(name: string | null | undefined): string {
  const plain = plainText(name ?? '').replace(/\s/g, '');
  return plain.replace(/[^\p{L}\p{N}]/gu, '') || plain;
}
