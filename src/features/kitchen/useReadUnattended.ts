import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { useScreenFocused } from './useScreenFocused';

const EVERY_MS = 60_000;

/** Nobody touches a screen on the wall, so it reads by itself again what was set elsewhere. */
export function useReadUnattended(families: readonly QueryKey[]) {
  const client = useQueryClient();
  const isFocused = useScreenFocused();
  const readAgain = useEffectEvent(() => {
    for (const queryKey of families) {
      void client.refetchQueries({ queryKey, type: 'active' }, { cancelRefetch: false });
    }
  });
  useEffect(() => {
    if (!isFocused) return;
    const timer = setInterval(() => readAgain(), EVERY_MS);
    return () => clearInterval(timer);
  }, [isFocused]);
}
