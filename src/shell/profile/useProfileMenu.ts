import { usePathname } from 'expo-router';
import { useState } from 'react';

/** The menu stays with the screen that it was opened over: any other one is shown without it. */
export function useProfileMenu() {
  const path = usePathname();
  const [openedAt, setOpenedAt] = useState<string | null>(null);
  if (openedAt !== null && openedAt !== path) setOpenedAt(null);
  return {
    isOpen: openedAt === path,
    open: () => setOpenedAt(path),
    close: () => setOpenedAt(null),
  };
}
