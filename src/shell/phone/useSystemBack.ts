import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';
import { shellStore } from '../shellStore';
import { useAppBack } from '../useAppBack';

/** On a phone, the system's back button moves within the app and never out of it. */
export function useSystemBack(isPhone: boolean) {
  const { back } = useAppBack();
  const onPress = useEffectEvent(() => {
    const { isDrawerOpen, setDrawerOpen } = shellStore.getState();
    if (isPhone && isDrawerOpen) setDrawerOpen(false);
    else if (isPhone) back();
    return isPhone;
  });
  // The latest to register is asked first. Registered once, when the signed-in area opens, this one
  // comes after the router's own, and before those of screens and sheets.
  useEffect(() => {
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => onPress());
    return () => subscription.remove();
  }, []);
}
