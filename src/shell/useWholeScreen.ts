import { useFocusEffect } from 'expo-router';
import { useImmersive } from './immersiveMode';

function takeWholeScreen() {
  const { enabled } = useImmersive.getState();
  useImmersive.setState({ enabled: true });
  return () => useImmersive.setState({ enabled });
}

/** For screens that guests look at: no frame while they have the focus, whatever the device's choice. */
export const useWholeScreen = () => useFocusEffect(takeWholeScreen);
