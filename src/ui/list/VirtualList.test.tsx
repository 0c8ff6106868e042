/*
 * Renders a list with mocked measurements, shortens it, and then reports a size for a row that is
 * gone. `ListCell` has to drop that report instead of passing it on to the list.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { VirtualList } from './VirtualList';

/**
 * The `mock` prefix lets the hoisted `jest.mock` factory use these names. Three rows of 48 take
 * 144 of the 600 in height, so all fit.
 */
const mockSize = { x: 0, y: 0, width: 400, height: 48 };
const mockRoom = { ...mockSize, height: 600 };
jest.mock('@shopify/flash-list/dist/recyclerview/utils/measureLayout', () => ({
  ...jest.requireActual('@shopify/flash-list/dist/recyclerview/utils/measureLayout'),
  measureParentSize: () => mockRoom,
  measureFirstChildLayout: () => mockRoom,
  measureItemLayout: () => mockSize,
}));

const LAYOUT = { nativeEvent: { layout: mockSize } };

const rows = (names: string[]) => (
  <VirtualList
    data={names}
    keyExtractor={(name) => name}
    renderItem={({ item }) => <Text>{item}</Text>}
  />
);

test('the size of a row arrives after the row has gone', async () => {
  jest.useFakeTimers();
  const view = render(rows(['Pan', 'Palta', 'Té']));
  await act(async () => void fireEvent(view.root, 'layout', LAYOUT));
  const lastRow = screen.getByText('Té').parent?.parent;
  // Kept from before the list shrinks, as the row can't be found afterwards. Were it undefined,
  // the call at the end would throw and fail the test.
  const tellSize = lastRow?.props.onLayout;
  view.rerender(rows(['Pan']));
  expect(screen.queryByText('Té')).toBeNull();
  expect(() => tellSize(LAYOUT)).not.toThrow();
});
