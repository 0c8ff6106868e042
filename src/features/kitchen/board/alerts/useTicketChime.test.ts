/*
 * Renders the chime hook with changing dish lists and counts how often it plays after each change.
 */
import { renderHook } from '@testing-library/react-native';
import { useTicketChime } from './useTicketChime';

it('sounds once for new dishes, however many, and never for one that comes back', () => {
  const play = jest.fn();
  const { rerender } = renderHook(useTicketChime, {
    initialProps: { dishIds: ['a'], enabled: true, play },
  });
  const soundsFor = (dishIds: string[], enabled = true) => {
    play.mockClear();
    rerender({ dishIds, enabled, play });
    return play.mock.calls.length;
  };
  expect(play).not.toHaveBeenCalled();
  expect(soundsFor(['a', 'b', 'c', 'd'])).toBe(1);
  expect(soundsFor(['d'])).toBe(0);
  expect(soundsFor(['a', 'd'])).toBe(0);
  // Dishes that come while the sound is off still count as seen: "e" stays silent on the next
  // line, when it is on again.
  expect(soundsFor(['a', 'd', 'e'], false)).toBe(0);
  expect(soundsFor(['a', 'd', 'e'])).toBe(0);
  expect(soundsFor(['f'])).toBe(1);
});
