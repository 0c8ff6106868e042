/*
 * Checks that the stored text becomes the flag after hydration, and that a change is written back
 * in the same form.
 */
import { keyValueStore } from '@/platform/keyValueStore';

it.each(['1', '0'])('is after a start as the device holds it: "%s"', async (stored) => {
  await keyValueStore.setItem('kova.immersive.v1', stored);
  // The module is loaded afresh, yet shares the store that was just written to.
  jest.resetModules();
  jest.doMock('@/platform/keyValueStore', () => ({ keyValueStore }));
  const { hydrateImmersive, setImmersive, useImmersive }: typeof import('./immersiveMode') =
    require('./immersiveMode');
  await hydrateImmersive();
  const { enabled } = useImmersive.getState();
  expect(enabled).toBe(stored === '1');
  setImmersive(!enabled);
  expect(await keyValueStore.getItem('kova.immersive.v1')).toBe(enabled ? '0' : '1');
});
