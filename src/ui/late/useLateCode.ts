import { useEffect, useState, useSyncExternalStore } from 'react';
import { type LateCode, subscribeToLateCode } from '@/platform/screenCode/lateCode';

/** Brings a part of the app for whoever has just opened it. */
export function useLateCode<Part>(code: LateCode<Part>) {
  const part = useSyncExternalStore(subscribeToLateCode, code.get, code.get);
  const [isLoading, setLoading] = useState(true);
  useEffect(() => {
    if (isLoading) void code.fetch().then(() => setLoading(false));
  }, [code, isLoading]);
  return { part, isLoading, retry: () => setLoading(true) };
}
