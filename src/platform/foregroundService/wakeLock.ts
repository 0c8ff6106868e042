import { requireOptionalNativeModule } from 'expo';

type WakeLock = { hold: () => void; release: () => void };

/** The app's own native module, in `modules/wake-lock`. */
export const wakeLock = requireOptionalNativeModule<WakeLock>('KovaWakeLock');
