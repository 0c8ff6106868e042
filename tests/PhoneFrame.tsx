/*
 * Gives a test's content fixed phone measurements and the overlay host.
 */
import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { OverlayHost } from '@/ui';

/**
 * Without initial metrics the provider waits for a native measurement before it renders its
 * children.
 */
const METRICS = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 24, left: 0, right: 0, bottom: 0 },
};

/** What sheets open in. */
export const PhoneFrame = ({ children }: { children: ReactNode }) => (
  <SafeAreaProvider initialMetrics={METRICS}>
    <OverlayHost>{children}</OverlayHost>
  </SafeAreaProvider>
);
