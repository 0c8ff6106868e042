import { router, Stack } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { act, renderRouter } from 'expo-router/testing-library';
import { useNavigateToSection } from './useNavigateToSection';

// It would replace the animation library by one that lacks what the kit uses.
jest.mock('expo-router/build/testing-library/mocks', () => ({}));

const onRefused = jest.fn();
let navigateToSection: ReturnType<typeof useNavigateToSection>;

function Layout() {
  navigateToSection = useNavigateToSection();
  return <Stack />;
}

function Form() {
  usePreventRemove(true, onRefused);
  return null;
}

const nothing = () => null;
const routes = {
  _layout: Stack,
  '(app)/_layout': Layout,
  '(app)/form': Form,
  '(app)/catalog/_layout': Stack,
  '(app)/catalog/index': nothing,
  '(app)/catalog/menus': nothing,
};

test('unsaved work keeps its screen, and the stack below stays as it was', () => {
  const app = renderRouter(routes, { initialUrl: '/catalog' });
  act(() => router.push('/catalog/menus'));
  act(() => router.push('/form'));
  act(() => navigateToSection('/catalog?search=pan'));
  expect([app.getPathname(), onRefused.mock.calls.length]).toEqual(['/form', 1]);
  expect(JSON.stringify(app.getRouterState())).toContain('"menus-');
});
