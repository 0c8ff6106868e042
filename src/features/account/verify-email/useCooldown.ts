import { useEffect, useState } from 'react';

/** Counts by the clock, since the app sleeps while the person looks into their mail. */
export function useCooldown(seconds: number) {
  const fullTime = seconds * 1000;
  const [endsAt, setEndsAt] = useState(() => Date.now() + fullTime);
  const [now, setNow] = useState(Date.now);
  const left = Math.min(seconds, Math.max(0, Math.ceil((endsAt - now) / 1000)));
  const isRunning = left > 0;

  useEffect(() => {
    if (!isRunning) return;
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, [isRunning]);

  return {
    left,
    restart() {
      setNow(Date.now());
      setEndsAt(Date.now() + fullTime);
    },
  };
}
