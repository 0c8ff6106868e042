import { act, render, screen } from '@testing-library/react-native';
import { Component, type ReactNode } from 'react';
import { DeviceEventEmitter } from 'react-native';
import { modality } from '@/platform/modality';
import { Text } from '../text/Text';
import { Layer } from './Layer';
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
  const log = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  render(
    app(
      <Layer visible onBack={() => undefined}>
        <Broken />
      </Layer>,
    ),
  );
  expect(screen.queryByText('Caja')).toBeNull();
  log.mockRestore();
  render(app(null));
  expect(screen.getByText('Caja')).toBeOnTheScreen();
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
  const stop = modality.onScreenBack(() => pressed.push('page') > 0);
  const pressBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  pressBack();
  screen.rerender(app(false));
  pressBack();
  expect(pressed).toEqual(['sheet', 'page']);
  stop();
});
