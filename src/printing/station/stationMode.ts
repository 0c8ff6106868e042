import { create } from 'zustand';
import { keyValueStore } from '@/platform/keyValueStore';

const STORAGE_KEY = 'kova.stationMode.v1';

export type StationMode = {
  /** This device prints the jobs of its printers by itself. */
  readonly enabled: boolean;
  readonly resumeOnBoot: boolean;
  /** The choice stored on the device has been read. */
  readonly hydrated: boolean;
};

const store = create<StationMode>()(() => ({
  enabled: false,
  resumeOnBoot: true,
  hydrated: false,
}));

export const useStationMode = (): StationMode => store();

export const stationModeSnapshot = store.getState;

export async function hydrateStationMode() {
  try {
    const stored = JSON.parse((await keyValueStore.getItem(STORAGE_KEY)) ?? '{}');
    store.setState({
      enabled: stored.enabled === true,
      resumeOnBoot: stored.resumeOnBoot !== false,
      hydrated: true,
    });
  } catch {
    store.setState({ hydrated: true });
  }
}

export const setStationModeEnabled = (enabled: boolean) => change({ enabled });

export const setStationModeResumeOnBoot = (resumeOnBoot: boolean) => change({ resumeOnBoot });

function change(changes: Partial<StationMode>) {
  store.setState(changes);
  const { enabled, resumeOnBoot } = store.getState();
  keyValueStore
    .setItem(STORAGE_KEY, JSON.stringify({ enabled, resumeOnBoot }))
    .catch(() => undefined);
}
