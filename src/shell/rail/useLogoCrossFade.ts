/*
 * Fades a single shared opacity up and down on a timer and derives both logos' styles from it, so
 * the two always add up to 1.
 */
import { useEffect, useSyncExternalStore } from 'react';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { appState } from '@/platform/appState';

/**
 * The branch's logo starts to appear at 11 s and to leave 3.5 s later, at 14.5 s. The fade in is
 * part of that span, so it is fully visible for 2.8 s.
 */
const CYCLE_MS = 11_000;
const SHOWN_MS = 3_500;
const FADE = { duration: 700 };

/** Now and then the branch's logo takes the place of the product's. */
export function useLogoCrossFade(branchLogoUrl: string | null | undefined) {
  const isInForeground = useSyncExternalStore(appState.subscribe, appState.isActive);
  const branchOpacity = useSharedValue(0);

  useEffect(() => {
    // The clean-up has cancelled any pending fade back, so a logo removed while visible is faded
    // out here.
    if (!branchLogoUrl) branchOpacity.set(withTiming(0, { duration: 400 }));
    if (!branchLogoUrl || !isInForeground) return;
    let fadeBack: ReturnType<typeof setTimeout>;
    const cycle = setInterval(() => {
      branchOpacity.set(withTiming(1, FADE));
      fadeBack = setTimeout(() => branchOpacity.set(withTiming(0, FADE)), SHOWN_MS);
    }, CYCLE_MS);
    return () => {
      clearInterval(cycle);
      clearTimeout(fadeBack);
    };
  }, [branchLogoUrl, isInForeground, branchOpacity]);

  const productStyle = useAnimatedStyle(() => ({ opacity: 1 - branchOpacity.value }));
  const branchStyle = useAnimatedStyle(() => ({ opacity: branchOpacity.value }));
  return { productStyle, branchStyle };
}
