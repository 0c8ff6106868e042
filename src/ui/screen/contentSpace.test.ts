/*
 * Checks the paddings of a screen's content and of its frame for mixes of header, dock, scrolling
 * and edges. Each case changes a few fields of one base layout, and a padding that isn't listed
 * fails it, too.
 */
import { contentSpace, frameSpace, type ScreenEdge } from './contentSpace';

const insets = { top: 24, bottom: 16, left: 0, right: 0 };
const edges: ScreenEdge[] = ['top', 'bottom'];
const screen = { edges, insets, hasHeader: false, scroll: true, padded: true };

// Below a header, 24 of inset and 64 of header make 88; above the dock, 16 of inset and 88 of
// clearance make 104.
test.each([
  [
    'a header and the dock',
    { hasHeader: true },
    { padding: 16, paddingTop: 88, paddingBottom: 104 },
  ],
  ['a header, no dock', { hasHeader: true, reserveDock: false }, { padding: 16, paddingTop: 88 }],
  ['no header', {}, { padding: 16, paddingBottom: 104 }],
  ['a fixed screen', { scroll: false }, { padding: 16, paddingBottom: 0 }],
  [
    'a fixed screen over the dock',
    { scroll: false, reserveDock: true },
    { padding: 16, paddingBottom: 104 },
  ],
  ['no bottom edge', { edges: ['top'] as ScreenEdge[] }, { padding: 16 }],
])('a clearance replaces the inner space: %s', (_case, given, space) => {
  expect(contentSpace({ ...screen, ...given })).toEqual(space);
});

// The content adds the top inset itself below a header, so a frame that kept its 24 would count it
// twice.
test('a header takes the top and bottom insets over from the frame', () => {
  expect(frameSpace(screen)).toMatchObject({ paddingTop: 24, paddingBottom: 16 });
  expect(frameSpace({ ...screen, hasHeader: true })).toMatchObject({
    paddingTop: 0,
    paddingBottom: 0,
  });
});
