/*
 * Keeps on the device which link this phone wrote for which QR point, in a store that is hydrated
 * from one JSON text. Changes replace the marks with a new object, and what is read back passes
 * through sanitizeMarks, so a damaged entry is lost without the others.
 */
import { deviceStore } from '@/core/device/deviceStore';
import type { NfcTagMark } from '@/domain/room/nfc-tags/types';

/** By the id of the QR point. */
type NfcTagMarks = Readonly<Record<string, NfcTagMark>>;

const { useStore, change, hydrate } = deviceStore<{ marks: NfcTagMarks }>({
  key: 'kova.nfcTags.v1',
  initial: { marks: {} },
  read(text) {
    const stored: unknown = JSON.parse(text);
    // typeof calls lists and null objects too, and neither is a map of marks.
    const isMap = typeof stored === 'object' && stored !== null && !Array.isArray(stored);
    return isMap ? { marks: sanitizeMarks(stored) } : null;
  },
  write: ({ marks }) => JSON.stringify(marks),
});

export const hydrateNfcTagMarks = hydrate;

/** What this phone wrote on the tags, which may have been changed or peeled off since. */
export const useNfcTagMarks = () => useStore(({ marks }) => marks);

export const getNfcMarks = () => useStore.getState().marks;

export const markNfcWritten = (pointId: string, mark: NfcTagMark) =>
  change(({ marks }) => ({ marks: { ...marks, [pointId]: mark } }));

export function forgetNfcMark(pointId: string) {
  // An unknown id leaves the store alone. Looking only at own keys keeps inherited names such as
  // "toString" from counting as marks.
  if (!Object.hasOwn(getNfcMarks(), pointId)) return;
  change(({ marks: { [pointId]: _forgotten, ...marks } }) => ({ marks }));
}

export const sanitizeMarks = (stored: object): NfcTagMarks =>
  Object.fromEntries(
    Object.entries(stored).flatMap(([pointId, value]) => {
      const mark = readMark(value);
      return mark ? [[pointId, mark]] : [];
    }),
  );

function readMark(value: unknown): NfcTagMark | null {
  if (typeof value !== 'object' || value === null) return null;
  const { url, at, locked, hasPassword } = value as Record<string, unknown>;
  // A mark without a link says nothing about its tag and is dropped. The other fields fall back
  // instead: a `locked` of "true" as text reads as false.
  if (typeof url !== 'string' || !url) return null;
  return {
    url,
    at: typeof at === 'string' ? at : '',
    locked: locked === true,
    ...(hasPassword === true && { hasPassword }),
  };
}
