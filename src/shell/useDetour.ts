import { type Href, router, useFocusEffect } from 'expo-router';
import { useCallback, useState } from 'react';
import { modality } from '@/platform/modality';

/** Leaves for another page. A sheet of this one hides while `isAway`, and is there again at the return. */
export function useDetour() {
  const [isAway, setAway] = useState(false);
  useFocusEffect(useCallback(() => modality.afterReturn(() => setAway(false)), []));
  return {
    isAway,
    leaveFor(page: Href) {
      setAway(true);
      router.push(page);
    },
  };
}
