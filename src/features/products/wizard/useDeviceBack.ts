import { useFocusEffect } from 'expo-router';
import { useCallback, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** Takes over the device's back button while the screen has the focus. Without `goBack` it does as elsewhere. */
export function useDeviceBack(goBack: (() => void) | undefined) {
  const onPress = useEffectEvent(() => {
    goBack?.();
    return goBack !== undefined;
  });
  useFocusEffect(
    useCallback(() => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () => onPress());
      return () => subscription.remove();
    }, []),
  );
}
