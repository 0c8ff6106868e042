import { useFocusEffect } from 'expo-router';
import { useCallback, useEffectEvent } from 'react';
import { modality } from '@/platform/modality';

/** Takes over the back button of the device or browser while the screen has the focus. Without `goBack` it does as elsewhere. */
export function useDeviceBack(goBack: (() => void) | undefined) {
  const onPress = useEffectEvent(() => {
    goBack?.();
    return goBack !== undefined;
  });
  useFocusEffect(
    useCallback(() => {
      return modality.onScreenBack(() => onPress());
    }, []),
  );
}
