/*
 * Checks the order in which `navigate` closes open layers and moves the router, by having every
 * callback write into one shared list.
 */
import { router } from 'expo-router';
import { showLayer } from '@/ui/overlay/layers';
import { navigationAdapter } from './navigationAdapter';

jest.mock('expo-router', () => ({ router: { navigate: jest.fn(), replace: jest.fn() } }));

test('what is open closes before another screen shows, and does not just go a step back', () => {
  const steps: string[] = [];
  const note = (step: string) => () => void steps.push(step);
  jest.mocked(router.navigate).mockImplementation(note('screen'));
  showLayer('table', { node: null, onBack: note('table back'), onLeave: note('table closed') });
  showLayer('question', { node: null, onBack: note('question answered') });
  navigationAdapter.navigate({ to: '/pos/session' });
  // The upper layer goes first. The table has an `onLeave`, so its `onBack` stays silent.
  expect(steps).toEqual(['question answered', 'table closed', 'screen']);
});
