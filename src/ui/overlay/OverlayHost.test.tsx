/*
 * Tests how the overlay host, its layers and the back button work together. Each test mounts
 * `OverlayHost` with a `Layer` inside, then makes the layer fail or sends hardware back presses
 * and looks at the screen, the layer store or the handlers called. The store is shared by the
 * whole module and outlives a rendered tree, so what one tree leaves there would show in the next.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Component, type ReactNode, useState } from 'react';
import { DeviceEventEmitter } from 'react-native';
import { modality } from '@/platform/modality';
import { Text } from '../text/Text';
import { Layer } from './Layer';
import { useLayers } from './layers';
import { OverlayHost } from './OverlayHost';

class Boundary extends Component<{ children: ReactNode }> {
  override state = { hasFailed: false };
  static getDerivedStateFromError = () => ({ hasFailed: true });
  override render() {
    return this.state.hasFailed ? null : this.props.children;
  }
}

function Broken(): ReactNode {
  throw new Error('broken sheet');
}

test('a layer that made the app fail is gone when the app is drawn again', () => {
  const app = (layer: ReactNode) => (
    <Boundary>
      <OverlayHost>
        <Text>Caja</Text>
        {layer}
      </OverlayHost>
    </Boundary>
  );
  // React reports an error that a boundary has caught through `console.error`, which would fill
  // the test's output.
  const log = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  render(
    app(
      <Layer visible onBack={() => undefined}>
        <Broken />
      </Layer>,
    ),
  );
  // The boundary stands around the host, so the host goes too, and its cleanup empties the store.
  expect(screen.queryByText('Caja')).toBeNull();
  log.mockRestore();
  // A second tree with a fresh boundary: had the layer stayed in the store, `Broken` would throw
  // again and hide the text.
  render(app(null));
  expect(screen.getByText('Caja')).toBeOnTheScreen();
});

/**
 * All presses are sent within one `act`, so nothing is drawn between them.
 */
const pressBack = (times = 1) =>
  act(() => {
    for (let press = 0; press < times; press++) DeviceEventEmitter.emit('hardwareBackPress');
  });

function ThreeSteps() {
  const [step, setStep] = useState(3);
  // `onBack` closes over the drawn `step`: called twice before a redraw, it would set the same
  // number twice.
  return (
    <Layer visible={step > 0} onBack={() => setStep(step - 1)}>
      <Text>{`Paso ${step}`}</Text>
    </Layer>
  );
}

test('two quick presses of back are two steps, and more of them leave no page', () => {
  const onPage = jest.fn(() => true);
  const stop = modality.onScreenBack(onPage);
  render(
    <OverlayHost>
      <ThreeSteps />
    </OverlayHost>,
  );
  // The first press goes from 3 to 2; the second waits until that is drawn, then goes from 2 to 1.
  pressBack(2);
  expect(screen.getByText('Paso 1')).toBeOnTheScreen();
  // The first press goes from 1 to 0 and lets the layer go. The other two find no open layer, and
  // must not fall through to the page.
  pressBack(3);
  // The record is still there because nothing in this layer calls `remove`.
  expect(useLayers.getState().layers).toMatchObject([{ isLeaving: true }]);
  expect(onPage).not.toHaveBeenCalled();
  stop();
});

test('back is answered by what lies in front, also when the page below has only just come up', () => {
  const pressed: string[] = [];
  const app = (visible: boolean) => (
    <OverlayHost>
      <Layer visible={visible} onBack={() => pressed.push('sheet')}>
        <Text>Cobrar</Text>
      </Layer>
    </OverlayHost>
  );
  render(app(true));
  // Registered after the sheet has opened, so asking the latest handler first would wrongly give
  // the page this press. `push` returns the new length, hence the handler answers true.
  const stop = modality.onScreenBack(() => pressed.push('page') > 0);
  pressBack();
  // The sheet is now leaving but still drawn, and the next press must pass it by.
  screen.rerender(app(false));
  pressBack();
  expect(pressed).toEqual(['sheet', 'page']);
  stop();
});
