import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import { useHeldFocus } from '@/ui/overlay/useHeldFocus';
import { space } from '@/ui/tokens';

/** One step of a form. Whoever works without a mouse goes on at its beginning. Give each one a key. */
export function FormStep({ children }: { children: ReactNode }) {
  const view = useRef<View>(null);
  useHeldFocus(view, true);
  return (
    <View ref={view} style={{ gap: space.lg }}>
      {children}
    </View>
  );
}
