import { deviceStore } from '@/core/device/deviceStore';

const { useStore, change, hydrate } = deviceStore<{ id: string | null }>({
  key: 'kova.kds.selectedScreenId.v1',
  initial: { id: null },
  read: (id) => ({ id }),
  write: ({ id }) => id ?? '',
});

void hydrate();

/** The station last chosen on this device, whoever uses it. */
export const useSelectedKdsScreenId = () => useStore(({ id }) => id);

export const setSelectedKdsScreen = (id: string) => change(() => ({ id }));
