/*
 * Drives the wheel with raw responder events and checks the colour it reports. Wheel plays the
 * parent: every pick goes into its state, comes back as the `value` prop and is copied to a module
 * variable, where the tests read it after each touch.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ColorWheel } from './ColorWheel';

let color = '';

function Wheel({ start }: { start: string }) {
  const [value, setValue] = useState(start);
  color = value;
  return <ColorWheel value={value} onChange={setValue} />;
}

const touch = (name: string, step: 'Grant' | 'Move', locationX: number, locationY: number) =>
  fireEvent(screen.getByLabelText(name), `responder${step}`, {
    nativeEvent: { locationX, locationY },
  });

test('the hue and the saturation survive a way through black and grey', () => {
  render(<Wheel start="#408040" />);
  touch('Brillo', 'Grant', 0, 18);
  expect(color).toBe('#000000');
  touch('Brillo', 'Move', 300, 18);
  expect(color).toBe('#80FF80');
  touch('Rueda de color', 'Grant', 116, 116);
  expect(color).toBe('#FFFFFF');
  // 73 is the radius of the disc, so this place means full saturation. With hue 120 kept from the
  // start and the brightness at 1, that gives pure green.
  touch('Rueda de color', 'Move', 116, 116 - 73);
  expect(color).toBe('#00FF00');
});

test('a touch keeps what it started with when it slides to the other part', () => {
  render(<Wheel start="#408040" />);
  touch('Rueda de color', 'Grant', 120, 116);
  touch('Rueda de color', 'Move', 116 + 97, 116);
  expect(color).toBe('#008000');
  touch('Rueda de color', 'Grant', 116 + 97, 116);
  // The slide ends 4 below the centre, well inside the disc, yet it sets the hue: straight down is
  // 90 degrees.
  touch('Rueda de color', 'Move', 116, 120);
  expect(color).toBe('#408000');
});
