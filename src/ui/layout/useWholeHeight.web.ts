import { useSyncExternalStore } from 'react';

function subscribe(onChange: () => void) {
  window.addEventListener('resize', onChange);
  return () => window.removeEventListener('resize', onChange);
}

/** The dimensions that a browser tells end where its keyboard begins. */
export const useWholeHeight = () =>
  useSyncExternalStore(subscribe, () => document.documentElement.clientHeight);
