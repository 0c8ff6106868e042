import { useEffect, useState } from 'react';
import { Dimensions, Keyboard, type KeyboardEvent } from 'react-native';

// Android leaves the navigation bar out of the reported height although the keyboard covers it.
function coveredHeight(event?: KeyboardEvent) {
  const frame = event?.endCoordinates;
  if (!frame?.height) return 0;
  return Math.max(frame.height, Dimensions.get('window').height - frame.screenY);
}

/** How much of the window's lower part the on-screen keyboard covers. */
export function useKeyboardHeight(enabled = true) {
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!enabled) return;
    const shown = Keyboard.addListener('keyboardDidShow', (event) =>
      setHeight(coveredHeight(event)),
    );
    const hidden = Keyboard.addListener('keyboardDidHide', () => setHeight(0));
    return () => {
      shown.remove();
      hidden.remove();
      setHeight(0);
    };
  }, [enabled]);
  return height;
}
