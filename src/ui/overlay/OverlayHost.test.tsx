import { render, screen } from '@testing-library/react-native';
import { Component, type ReactNode } from 'react';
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
