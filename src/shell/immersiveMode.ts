import { deviceStore } from '@/core/device/deviceStore';

const { useStore, change, hydrate } = deviceStore({
  key: 'kova.immersive.v1',
  initial: { enabled: false },
  read: (text) => ({ enabled: text === '1' }),
  write: ({ enabled }) => (enabled ? '1' : '0'),
});

/** Screens without any frame, for a device on the kitchen's wall. */
export const useImmersive = useStore;

export const hydrateImmersive = hydrate;

export const setImmersive = (enabled: boolean) => change(() => ({ enabled }));
