import type { KeepAwake } from './types';

export const keepAwake = {
  hold() {
    let lock: WakeLockSentinel | undefined;
    let isHeld = true;

    /** A browser gives no lock to a hidden page, and takes it back when the page is hidden. */
    async function takeLock() {
      if (document.visibilityState !== 'visible') return;
      const taken = await navigator.wakeLock?.request('screen').catch(() => undefined);
      if (isHeld) lock = taken;
      else await taken?.release();
    }

    void takeLock();
    document.addEventListener('visibilitychange', takeLock);
    return () => {
      isHeld = false;
      document.removeEventListener('visibilitychange', takeLock);
      void lock?.release();
    };
  },
} satisfies KeepAwake;
