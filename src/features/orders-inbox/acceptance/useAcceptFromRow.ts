import { useEffect, useRef, useState } from 'react';
import type { OnlineOrderAcceptance } from './useOnlineOrderAcceptance';

/** The same function at every render: accepting one order leaves the rows of all others as they are. */
export function useAcceptFromRow({ accept }: OnlineOrderAcceptance) {
  const latest = useRef(accept);
  useEffect(() => {
    latest.current = accept;
  }, [accept]);
  const [acceptFromRow] = useState(() => (id: string) => void latest.current(id));
  return acceptFromRow;
}
