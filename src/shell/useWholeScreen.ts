import { useFocusEffect } from 'expo-router';
import { useImmersive } from './immersiveMode';
import { shellStore } from './shellStore';

function takeWholeScreen() {
  const { enabled } = useImmersive.getState();
  useImmersive.setState({ enabled: true });
  shellStore.setState({ isForGuests: true });
  return () => {
    useImmersive.setState({ enabled });
    shellStore.setState({ isForGuests: false });
  };
}

/** For screens that guests look at: no frame while they have the focus, whatever the device's choice. */
export const useWholeScreen = () => useFocusEffect(takeWholeScreen);
