import { useFocusEffect } from 'expo-router';
import { useState } from 'react';

/** False while another screen lies over this one. */
export function useScreenFocused() {
  const [isFocused, setFocused] = useState(true);
  useFocusEffect(() => {
    setFocused(true);
    return () => setFocused(false);
  });
  return isFocused;
}
