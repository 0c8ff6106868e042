/*
 * Takes one drawing through adding, assigning and removing parts, and checks that a refused change
 * returns the very same object.
 */
import { addPart, assignItem, FIRST_DRAWING, removePart } from './drawing';

it('people who leave give their dishes back, and those after them move up', () => {
  const three = addPart(assignItem(FIRST_DRAWING, 'soup'), 3);
  expect(addPart(three, 3)).toBe(three);
  const full = assignItem(assignItem({ ...three, activeId: 'p2' }, 'fish'), 'wine');
  // The wine passes from p2 to p3 first, so removing p2 frees the fish alone.
  const left = removePart(assignItem({ ...full, activeId: 'p3' }, 'wine'), 'p2');
  expect(left).toMatchObject({
    parts: [
      { localId: 'p1', label: 'Persona 1' },
      { localId: 'p3', label: 'Persona 2' },
    ],
    assignment: { soup: 'p1', wine: 'p3' },
    activeId: 'p3',
  });
  expect(removePart(left, 'p3')).toBe(left);

  const again = addPart(left, 3);
  expect(again.activeId).toBe('p4');
  expect(removePart(again, 'p4').activeId).toBe('p1');
});
