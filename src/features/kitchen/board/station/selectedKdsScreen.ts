import { create } from 'zustand';
import { keyValueStore } from '@/platform/keyValueStore';

const STORAGE_KEY = 'kova.kds.selectedScreenId.v1';

const useSelection = create<{ id: string | null }>()(() => ({ id: null }));

let isHydrated = false;

/** The station last chosen on this device, whoever uses it. */
export const useSelectedKdsScreenId = () => useSelection(({ id }) => id);

export async function hydrateSelectedKdsScreen() {
  if (isHydrated) return;
  const stored = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  // A station chosen in the meantime is the later choice.
  if (!isHydrated && stored) useSelection.setState({ id: stored });
  isHydrated = true;
}

export function setSelectedKdsScreen(id: string) {
  isHydrated = true;
  if (id === useSelection.getState().id) return;
  useSelection.setState({ id });
  keyValueStore.setItem(STORAGE_KEY, id).catch(() => undefined);
}
