import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import { createNfcTagWriter } from './createNfcTagWriter';
import { getNfcSupport } from './nfcSupport';
import { nfcWriteCopy } from './nfcWriteCopy';

/** Ends with the sheet that uses it. */
export function useNfcTagWriter() {
  const [support] = useState(getNfcSupport);
  const [writer] = useState(() => createNfcTagWriter(support));
  const { session, hasSeenWrittenTag } = useStore(writer.store);
  useEffect(() => writer.end, [writer]);
  const copy = nfcWriteCopy(session);
  return {
    ...writer,
    support,
    session,
    copy: hasSeenWrittenTag
      ? { ...copy, hint: 'Ese tag ya quedó grabado recién. Acercá el siguiente.' }
      : copy,
  };
}
