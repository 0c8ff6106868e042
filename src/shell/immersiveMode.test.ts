import { keyValueStore } from '@/platform/keyValueStore';
import { hydrateImmersive, setImmersive, useImmersive } from './immersiveMode';

jest.mock('@/platform/keyValueStore', () => ({
  keyValueStore: { getItem: jest.fn(), setItem: jest.fn(async () => undefined) },
}));

const getItem = jest.mocked(keyValueStore.getItem);

it('comes back after a start only when it was on', async () => {
  const started = async () => {
    await hydrateImmersive();
    return useImmersive.getState();
  };
  getItem.mockResolvedValueOnce('1');
  expect(await started()).toEqual({ enabled: true, hydrated: true });
  getItem.mockRejectedValueOnce(new Error('disk'));
  expect(await started()).toEqual({ enabled: false, hydrated: true });

  setImmersive(true);
  setImmersive(false);
  const written = jest.mocked(keyValueStore.setItem).mock.calls;
  expect(written).toEqual([
    ['kova.immersive.v1', '1'],
    ['kova.immersive.v1', '0'],
  ]);
});
