/*
 * Follows the notice through calls that build on one another, as the module keeps its state
 * between them: two nameless events are counted, two ids take their places without a new notice,
 * and only the last id dismisses it.
 */
import { setClockAhead } from '#tests/setClockAhead';
import { setToastAdapter } from '@/core/notices/addToast';
import { CHIME_WINDOW_MS } from '@/domain/live/chime/chimeTiming';
import { announceOnlineOrder, endAnnouncement } from './announceOnlineOrder';

it('tells once of each order that its event does not name and the list brings later', () => {
  const titles: string[] = [];
  const dismiss = jest.fn();
  setToastAdapter({ add: ({ title }) => String(titles.push(title)), dismiss });
  announceOnlineOrder();
  announceOnlineOrder();
  announceOnlineOrder('one');
  announceOnlineOrder('two');
  expect(titles).toEqual(['Nuevo pedido online', '2 pedidos nuevos']);
  endAnnouncement(['one']);
  expect(dismiss).not.toHaveBeenCalled();
  endAnnouncement(['two']);
  expect(dismiss).toHaveBeenCalledTimes(1);

  // One that a colleague accepts at once never comes into the list.
  announceOnlineOrder();
  // A place lapses once the full window has passed, so "three" is told of as new, counted from one
  // again.
  setClockAhead(CHIME_WINDOW_MS);
  announceOnlineOrder('three');
  expect(titles.slice(2)).toEqual(['Nuevo pedido online', 'Nuevo pedido online']);
});
