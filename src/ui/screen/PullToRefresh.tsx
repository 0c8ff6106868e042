/*
 * Draws the refresh spinner in the app's color, with `tintColor` for iOS and `colors` for Android;
 * props from the caller come last and win.
 */
import type { ComponentProps } from 'react';
import { RefreshControl } from 'react-native';
import { useAppColor } from '../appColor';
import { colors } from '../tokens';

/** For the `refreshControl` of whatever scrolls. */
export function PullToRefresh(props: ComponentProps<typeof RefreshControl>) {
  const appColor = useAppColor();
  return (
    <RefreshControl
      tintColor={appColor}
      colors={[appColor]}
      progressBackgroundColor={colors.surfaceAlt}
      {...props}
    />
  );
}
