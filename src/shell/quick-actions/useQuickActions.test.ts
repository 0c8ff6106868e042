/*
 * Checks that two screens which hand over the focus in the wrong order don't undo each other's
 * entries in the shell store. The focus hook is mocked, so the test runs the effects and their
 * clean-ups by hand and decides in which order they come.
 */
import { renderHook } from '@testing-library/react-native';
import { useFocusEffect } from 'expo-router';
import Plus from 'lucide-react-native/icons/plus';
import { useHideDock } from '../dock/useHideDock';
import { shellStore } from '../shellStore';
import { useQuickActions } from './useQuickActions';

jest.mock('expo-router', () => ({ useFocusEffect: jest.fn() }));

/** Opens a screen, gives it the focus and answers what takes the focus away again. */
function focusScreen(label: string) {
  renderHook(() => {
    useQuickActions([{ id: label, label, icon: Plus, onPress: jest.fn() }]);
    useHideDock();
  });
  // splice(0) empties the mock's record while reading it, so the next screen opened gets only its
  // own effects.
  const effects = jest.mocked(useFocusEffect).mock.calls.splice(0);
  const cleanUps = effects.map(([effect]) => effect());
  return () => cleanUps.forEach((cleanUp) => void cleanUp?.());
}

const shown = () => {
  const { quickActions, isDockHidden } = shellStore.getState();
  return { offered: quickActions.map(({ label }) => label), isDockHidden };
};

test('a screen that loses the focus late takes back only what it has brought itself', () => {
  const blurTables = focusScreen('Nueva mesa');
  const blurOrders = focusScreen('Historial');
  blurTables();
  expect(shown()).toEqual({ offered: ['Historial'], isDockHidden: true });
  blurOrders();
  expect(shown()).toEqual({ offered: [], isDockHidden: false });
});
