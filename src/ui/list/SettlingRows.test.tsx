/*
 * Taps rows that close up after a removal, under fake timers, to show that a tap right after one
 * removal is ignored and a later one counts.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Pressable, Text } from 'react-native';
import { SettlingRows } from './SettlingRows';

/**
 * Each removal changes `codes.length`, and with it the `order` that makes the rows untouchable for
 * a moment.
 */
function Coupons() {
  const [codes, setCodes] = useState(['VERANO', 'INVIERNO', 'OTOÑO']);
  return (
    <SettlingRows order={codes.length}>
      {codes.map((code) => (
        <Pressable key={code} onPress={() => setCodes(codes.filter((other) => other !== code))}>
          <Text>{code}</Text>
        </Pressable>
      ))}
    </SettlingRows>
  );
}

test('two quick taps take one row off, and the next tap the next row', () => {
  jest.useFakeTimers();
  render(<Coupons />);
  fireEvent.press(screen.getByText('VERANO'));
  // "INVIERNO" has just moved to the top, where a second quick tap would land.
  fireEvent.press(screen.getByText('INVIERNO'));
  expect(screen.getByText('INVIERNO')).toBeVisible();
  act(() => jest.advanceTimersByTime(500));
  fireEvent.press(screen.getByText('INVIERNO'));
  expect(screen.queryByText('INVIERNO')).toBeNull();
});
