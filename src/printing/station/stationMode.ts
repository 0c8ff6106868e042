/*
 * Keeps on the device whether it prints by itself, for React through the hook and for other code
 * through the snapshot and the listener.
 */
import { deviceStore } from '@/core/device/deviceStore';

type StationMode = {
  /** This device prints the jobs of its printers by itself. */
  readonly enabled: boolean;
};

const { useStore, change, hydrate } = deviceStore<StationMode>({
  key: 'kova.stationMode.v1',
  initial: { enabled: false },
  // Only the boolean true switches it on; other stored fields are dropped.
  read: (text) => ({ enabled: JSON.parse(text).enabled === true }),
});

export const useStationMode = useStore;

export const stationModeSnapshot = useStore.getState;

export const onStationModeChange = (listener: () => void) => useStore.subscribe(listener);

export const hydrateStationMode = hydrate;

export const setStationModeEnabled = (enabled: boolean) => change(() => ({ enabled }));
