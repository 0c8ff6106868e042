import { create } from 'zustand';
import { keyValueStore } from '@/platform/keyValueStore';

const STORAGE_KEY = 'kova.immersive.v1';

type ImmersiveState = {
  readonly enabled: boolean;
  /** The choice stored on the device has been read. */
  readonly hydrated: boolean;
};

/** Screens without any frame, for a device on the kitchen's wall. */
export const useImmersive = create<ImmersiveState>()(() => ({ enabled: false, hydrated: false }));

export async function hydrateImmersive() {
  const stored = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  useImmersive.setState({ enabled: stored === '1', hydrated: true });
}

export function setImmersive(enabled: boolean) {
  useImmersive.setState({ enabled });
  keyValueStore.setItem(STORAGE_KEY, enabled ? '1' : '0').catch(() => undefined);
}
