/*
 * Reduces React Native's app state to yes or no: "inactive" and "background" both count as not in
 * front.
 */
import { AppState } from 'react-native';
import type { AppStateMonitor } from './types';

export const appState: AppStateMonitor = {
  isActive: () => AppState.currentState === 'active',
  subscribe(listener) {
    const subscription = AppState.addEventListener('change', (state) =>
      listener(state === 'active'),
    );
    return () => subscription.remove();
  },
};
