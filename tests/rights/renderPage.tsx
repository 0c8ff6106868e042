import { render } from '@testing-library/react-native';
import type { startTestShift } from '../startTestShift';
import { Frame, openRoute } from './OnePage';

/** Opens the page at an address, for somebody at work in the shift. */
export function renderPage(
  path: string,
  { wrapper }: Pick<Awaited<ReturnType<typeof startTestShift>>, 'wrapper'>,
) {
  const Page = openRoute(path);
  render(
    <Frame>
      <Page />
    </Frame>,
    { wrapper },
  );
}
