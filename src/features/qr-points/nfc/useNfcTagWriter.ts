/*
 * Gives a sheet one tag writer for as long as it is mounted, together with its live session and
 * the words to show, where a passed tag replaces the hint.
 */
import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createNfcTagWriter } from './createNfcTagWriter';
import { getNfcSupport } from './nfcSupport';
import { nfcWriteCopy } from './nfcWriteCopy';

const PASSED_TAG_HINTS = {
  JUST_WRITTEN: 'Ese tag ya quedó grabado recién. Acercá el siguiente.',
  OF_ANOTHER_POINT:
    'Ese tag ya lleva a otro punto QR. Acercalo de nuevo sólo si lo querés cambiar.',
};

/** Ends with the sheet that uses it. */
export function useNfcTagWriter() {
  const [support] = useState(getNfcSupport);
  const [writer] = useState(() => createNfcTagWriter(support));
  const { session, passedTag } = useStore(writer.store);
  // The effect only hands `end` to React as its cleanup, so unmounting stops the run.
  useEffect(() => writer.end, [writer]);
  const copy = nfcWriteCopy(session);
  return {
    ...writer,
    support,
    session,
    copy: passedTag ? { ...copy, hint: PASSED_TAG_HINTS[passedTag] } : copy,
  };
}
