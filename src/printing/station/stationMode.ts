import { deviceStore } from '@/core/device/deviceStore';

type StationMode = {
  /** This device prints the jobs of its printers by itself. */
  readonly enabled: boolean;
  readonly resumeOnBoot: boolean;
};

const { useStore, change, hydrate } = deviceStore<StationMode>({
  key: 'kova.stationMode.v1',
  initial: { enabled: false, resumeOnBoot: true },
  read(text) {
    const { enabled, resumeOnBoot } = JSON.parse(text);
    return { enabled: enabled === true, resumeOnBoot: resumeOnBoot !== false };
  },
});

export const useStationMode = useStore;

export const stationModeSnapshot = useStore.getState;

export const hydrateStationMode = hydrate;

export const setStationModeEnabled = (enabled: boolean) => change(() => ({ enabled }));

export const setStationModeResumeOnBoot = (resumeOnBoot: boolean) =>
  change(() => ({ resumeOnBoot }));
