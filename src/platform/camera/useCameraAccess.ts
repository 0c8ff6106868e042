import { useCameraPermissions } from 'expo-camera';
import { useEffect } from 'react';
import { AppState, Linking } from 'react-native';
import type { CameraAccess } from './types';

export function useCameraAccess(): { access: CameraAccess; askForAccess: () => void } {
  const [permission, request, refresh] = useCameraPermissions();
  const isRefused = permission?.granted === false;
  // The user may come back from the system's settings, where it was allowed.
  useEffect(() => {
    if (!isRefused) return;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') void refresh();
    });
    return () => subscription.remove();
  }, [isRefused, refresh]);
  return {
    access: permission ? (isRefused ? 'refused' : 'granted') : 'checking',
    // After a final refusal the system asks no more: only its settings help.
    askForAccess: () => void (permission?.canAskAgain ? request() : Linking.openSettings()),
  };
}
