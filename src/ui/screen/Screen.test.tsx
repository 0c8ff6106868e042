/*
 * Sends keyboard events to a drawn `Screen`, and checks the space below its content and the scroll
 * that brings the focused input into view. Insets and the input's place are fixed, so the expected
 * numbers can be worked out by hand.
 */
import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, ScrollView, StyleSheet, TextInput } from 'react-native';
import { Screen } from './Screen';

jest.mock('react-native-safe-area-context', () => ({
  useSafeAreaInsets: () => ({ top: 24, bottom: 16, left: 0, right: 0 }),
}));

const WINDOW_HEIGHT = 1334;

const keyboard = (name: 'keyboardDidShow' | 'keyboardDidHide', height: number) =>
  act(() =>
    DeviceEventEmitter.emit(name, {
      endCoordinates: { height, screenY: WINDOW_HEIGHT - height, screenX: 0, width: 400 },
    }),
  );

const bottomSpace = () =>
  StyleSheet.flatten(screen.UNSAFE_getByType(ScrollView).props.contentContainerStyle).paddingBottom;

test('the keyboard takes the dock’s room, and the focused input ends above it', () => {
  jest.useFakeTimers();
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo');
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue({
    measureInWindow: (answer: (x: number, y: number, width: number, height: number) => void) =>
      answer(0, 1000, 300, 52),
  } as never);
  render(<Screen keyboardFocusClearance={112} contentStyle={{ paddingBottom: 5 }} />);
  expect(bottomSpace()).toBe(5);

  keyboard('keyboardDidShow', 300);
  // 300 of keyboard and 112 of clearance make 412, which replaces the 5 instead of adding to it.
  expect(bottomSpace()).toBe(412);
  act(() => jest.runAllTimers());
  // The input ends at 1000 + 52 = 1052 and the free part of the window at 1334 - 412 = 922, so the
  // content moves by 130.
  expect(scrollTo).toHaveBeenCalledWith({ y: 1052 - (WINDOW_HEIGHT - 412), animated: true });

  keyboard('keyboardDidHide', 0);
  expect(bottomSpace()).toBe(5);
});
