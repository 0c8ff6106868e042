import { useEffect, useState } from 'react';
import { steadyNow } from '@/core/dates/deviceClock';

/** Counts by the clock, since the app sleeps while the person looks into their mail. */
export function useCooldown(seconds: number) {
  const fullTime = seconds * 1000;
  const [endsAt, setEndsAt] = useState(() => steadyNow() + fullTime);
  const [now, setNow] = useState(steadyNow);
  const left = Math.min(seconds, Math.max(0, Math.ceil((endsAt - now) / 1000)));
  const isRunning = left > 0;

  useEffect(() => {
    if (!isRunning) return;
    const timer = setInterval(() => setNow(steadyNow()), 1000);
    return () => clearInterval(timer);
  }, [isRunning]);

  return {
    left,
    restart() {
      setNow(steadyNow());
      setEndsAt(steadyNow() + fullTime);
    },
  };
}
