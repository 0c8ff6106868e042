/*
 * Drives a real `BottomSheet` inside a phone frame under fake timers and reads its animated style
 * to tell where it stands. Nothing is laid out in these tests, so `draw` opens the sheet and
 * `measure` then sends the sizes that a device would report; `open` does both and waits until the
 * sheet has come to rest. The tests cover its rise, touches during movement, the ways to close it
 * and sheets that stand on one another.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode, useState } from 'react';
import { BackHandler, Pressable, type ViewStyle } from 'react-native';
import { GestureDetector, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';
import { getAnimatedStyle } from 'react-native-reanimated';
import type { ReactTestInstance } from 'react-test-renderer';
import { PhoneFrame } from '#tests/PhoneFrame';
import { AccessLevelContext } from '@/core/permissions/accessLevels';
import { Text } from '../text/Text';
import { TextField } from '../text/TextField';
import { BottomSheet } from './BottomSheet';
import { SheetScroll } from './SheetScroll';

/**
 * Slightly more than one frame at 60 per second, which lasts about 16.7 ms.
 */
const FRAME_MS = 17;

let neighbourDraws = 0;

function Neighbour() {
  neighbourDraws += 1;
  return <Text>Vecino</Text>;
}

/**
 * Without `onClose` it really closes the sheet. A test that passes its own gets an owner that
 * leaves `visible` true, whatever the sheet asks for.
 */
function Owner({ onClose, nested }: { onClose?: () => void; nested?: ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Pressable role="button" aria-label="Abrir" onPress={() => setOpen(true)} />
      <BottomSheet
        visible={isOpen}
        onClose={onClose ?? (() => setOpen(false))}
        title="Mesa 4"
        sheets={nested}
      >
        <SheetScroll>
          <TextField label="Nota" />
        </SheetScroll>
      </BottomSheet>
    </>
  );
}

function draw(owner: ReactNode = <Owner />) {
  render(
    <PhoneFrame>
      <Neighbour />
      {owner}
    </PhoneFrame>,
  );
  // Forgets the first drawing, so that the count holds only what opening and closing the sheet
  // cause.
  neighbourDraws = 0;
  fireEvent.press(screen.getByRole('button', { name: 'Abrir' }));
}

/** What a device tells of a sheet once it is drawn. */
function measure({ content, room }: { content: number; room: number }) {
  // The field and the sheet's first child are told the same height, `room`, while `content` may be
  // larger, as with 900 in a room of 576.
  const layout = { nativeEvent: { layout: { height: room } } };
  const field = screen.getByLabelText('Nota', { includeHiddenElements: true });
  fireEvent(field, 'contentSizeChange', 390, content);
  fireEvent(field, 'layout', layout);
  fireEvent(sheet()?.children[0] as ReactTestInstance, 'layout', layout);
  pass(FRAME_MS);
}

function open(owner?: ReactNode) {
  draw(owner);
  measure({ content: 300, room: 300 });
  pass(1000);
}

/** In steps: what one of them draws may start the next movement. */
function pass(ms: number) {
  // 1000 ms become ten steps of 100, and a single frame of 17 ms is one step. Each `act` lets
  // React apply its updates before the clock goes on.
  for (let left = ms; left > 0; left -= 100) {
    act(() => jest.advanceTimersByTime(Math.min(left, 100)));
  }
}
/**
 * Hidden elements count too, so null means that the sheet is unmounted and not merely out of
 * sight.
 */
const sheet = (title = 'Mesa 4') => screen.queryByLabelText(title, { includeHiddenElements: true });
const position = (title?: string) => getAnimatedStyle(sheet(title) ?? screen.root).transform;

beforeEach(() => jest.useFakeTimers());

test('opens without redrawing its neighbours, and goes once its exit is over', () => {
  open();
  fireEvent.press(screen.getAllByLabelText('Cerrar').at(0) ?? screen.root);
  // Still mounted right after the press, because the exit has yet to run.
  expect(sheet()).toBeOnTheScreen();
  pass(1000);
  expect(sheet()).toBeNull();
  expect(neighbourDraws).toBe(0);
});

test('waits out of sight until it is known how tall it will stand', () => {
  draw();
  pass(1000);
  // A whole second after opening it is still 1334 down, since no size has been reported.
  const below = position();
  measure({ content: 900, room: 576 });
  pass(1000);
  expect([below, position()]).toEqual([[{ translateY: 1334 }], [{ translateY: 0 }]]);
});

test('stands still under a finger while its content grows', () => {
  open();
  const atRest = position();
  // The finger stays down until `pointerUp` below; the growth reported in between may move the
  // sheet only after that.
  fireEvent(screen.getByLabelText('Nota'), 'pointerDown', {
    nativeEvent: { pointerType: 'touch' },
  });
  measure({ content: 900, room: 576 });
  pass(1000);
  const pressed = position();
  fireEvent(screen.getByLabelText('Nota'), 'pointerUp');
  pass(1000);
  expect([pressed, position()]).toEqual([atRest, [{ translateY: 0 }]]);
});

test('takes touches itself until it first stands, and not when it grows afterwards', () => {
  draw();
  measure({ content: 300, room: 300 });
  const touches = () => getAnimatedStyle(sheet() ?? screen.root) as ViewStyle;
  // 100 ms is in the middle of the rise; the 900 that follow bring it to rest.
  pass(100);
  const rising = touches();
  pass(900);
  const standing = touches();
  measure({ content: 900, room: 576 });
  pass(100);
  const taken = [rising, standing, touches()].map(({ pointerEvents }) => pointerEvents);
  expect(taken).toEqual(['box-only', 'auto', 'auto']);
});

test.each([
  ['above its place', { pageX: 100, pageY: 900 }, true],
  ['where it will stand', { pageX: 100, pageY: 1000 }, false],
  ['by a screen reader', {}, true],
])('a press on the dark %s, while it rises', (_, nativeEvent, closes) => {
  const onClose = jest.fn();
  draw(<Owner onClose={onClose} />);
  // Measured from 1334, the distance at which the unmeasured sheet waits, a sheet of 373 begins at
  // 961. A press at 900 is therefore above it and one at 1000 within its place. A screen reader's
  // press has no coordinates and closes as well.
  measure({ content: 373, room: 373 });
  const [dark] = screen.getAllByLabelText('Cerrar', { includeHiddenElements: true });
  fireEvent.press(dark ?? screen.root, { nativeEvent });
  expect(onClose).toHaveBeenCalledTimes(closes ? 1 : 0);
});

function pullDown() {
  const { gesture } = screen.UNSAFE_getByType(GestureDetector).props;
  // It ends with no velocity, so the distance of 400 alone has to count as pulling it away.
  fireGestureHandler(gesture, [
    { state: State.BEGAN },
    { state: State.ACTIVE, translationY: 0 },
    { translationY: 400 },
    { state: State.END, translationY: 400, velocityY: 0 },
  ]);
}

test('goes when it is pulled down, although its content grows in that moment', () => {
  open();
  pullDown();
  pass(100);
  // Arrives 100 ms after the release; the new height must not call the sheet back.
  measure({ content: 400, room: 400 });
  pass(1000);
  expect(sheet()).toBeNull();
});

test('comes back when it is pulled down and its owner keeps it open', () => {
  // Only records the call, so `visible` stays true and the sheet has to return.
  const onClose = jest.fn();
  open(<Owner onClose={onClose} />);
  const atRest = position();
  pullDown();
  pass(1000);
  expect(onClose).toHaveBeenCalledTimes(1);
  pass(1000);
  expect(position()).toEqual(atRest);
});

test('the back button closes one sheet after the other', () => {
  const [closeLower, closeUpper] = [jest.fn(), jest.fn()];
  // Spied on before the sheets open, so that their listeners are recorded.
  const addListener = jest.spyOn(BackHandler, 'addEventListener');
  open(
    <Owner
      onClose={closeLower}
      nested={<BottomSheet visible onClose={closeUpper} title="Encima" />}
    />,
  );
  // React Native asks the listener added last first, so calling that one stands for the button.
  // Only the upper sheet may answer.
  act(addListener.mock.lastCall?.[1] as () => void);
  expect([closeLower, closeUpper].map((close) => close.mock.calls.length)).toEqual([0, 1]);
});

test('the sheets that stand on it slide away together with it', () => {
  // The upper sheet's owner never hides it, so it can go only because the lower one does.
  open(<Owner nested={<BottomSheet visible onClose={() => undefined} title="Encima" />} />);
  const atRest = position('Encima');
  const [closeLower] = screen.getAllByLabelText('Cerrar', { includeHiddenElements: true });
  fireEvent.press(closeLower ?? screen.root);
  // Partway through the exit the upper sheet has already moved, which shows that it doesn't wait
  // for the lower one to finish.
  pass(150);
  expect(position('Encima')).not.toEqual(atRest);
  pass(1000);
  expect([sheet(), sheet('Encima')]).toEqual([null, null]);
});

test('its fields follow the access of the screen that opened it', () => {
  open(
    <AccessLevelContext value="view">
      <Owner />
    </AccessLevelContext>,
  );
  // The level is set around the owner, and has to reach a field that is drawn in the sheet's
  // layer.
  expect(screen.getByLabelText('Nota').props.editable).toBe(false);
});
