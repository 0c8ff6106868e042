import { usePathname } from 'expo-router';
import { useEffect } from 'react';
import { setAppColorFromPath } from '@/ui/appColor';
import { setCurrentPath } from '../navigation/navigationAdapter';

/** Gives every app its colour, and tells code outside the screens where the person is. */
export function AppColorSync() {
  const path = usePathname();
  useEffect(() => {
    setAppColorFromPath(path);
    setCurrentPath(path);
  }, [path]);
  return null;
}
